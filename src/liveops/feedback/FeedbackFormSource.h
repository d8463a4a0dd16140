#pragma once

#include <string>
#include <vector>

#include "engine/Object.h"

class IApp;
class IGame;

/// What a letter to the support may be about. The names are the keys of their texts.
enum Themes {
  UNKNOWN_THEME = 0,
  FEEDBACK_THEME_MISK = 1,
  FEEDBACK_THEME_BUG = 3,
  FEEDBACK_THEME_ASK_A_QUESTION = 5,
  FEEDBACK_THEME_PROBLEMS_WHIT_PAYMENTS = 10,
  FEEDBACK_THEME_SERVICES = 11,
  FEEDBACK_THEME_APPEAL = 13
};

/// The parts of the form; bits.
enum class FormFields : uint32_t { Theme = 1, UserName = 2, Email = 4, Message = 8 };

/// From where somebody writes: what the form asks him, and who gets it.
class FeedbackFormSource final : public Object {
 public:
  /// Out of the game.
  static Ref<FeedbackFormSource> Default(const IGame& game);
  /// Of a player who is kept out.
  static Ref<FeedbackFormSource> Appeal(const IApp& application);
  /// While the game still loads.
  static Ref<FeedbackFormSource> LoadScreen(const IApp& application);

  bool IsRequired(FormFields field) const { return RequiredFormFields & static_cast<uint32_t>(field); }

  std::vector<::Themes> Themes;
  ::Themes DefaultTheme = UNKNOWN_THEME;
  uint32_t RequiredFormFields = 15;
  std::string Endpoint;
};
