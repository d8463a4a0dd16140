#pragma once

#include "framework/AbstractController.h"
#include "liveops/feedback/FeedbackFormService.h"

/// What the player writes to the support, and about what.
class FeedbackFormModel final : public AbstractModel {
 public:
  /// The player may be none. `theme` is chosen at first, if the source has it.
  FeedbackFormModel(Ref<FeedbackFormSource> source, Ref<UserData> user, Themes theme);

  const FeedbackFormSource& Source() const { return *_source; }
  /// Of the logged-in account; may be empty. Never log it.
  static std::string UserEmail();
  /// The player's name where he has signed in; empty if he hasn't.
  std::string GetUid() const;

  /// In UTF-16 units, as the support counts.
  static constexpr int32_t MessageMinCharsCount = 11;
  Themes CurrentTheme = UNKNOWN_THEME;

 private:
  const Ref<FeedbackFormSource> _source;
};

class FeedbackFormEvents final : public AbstractMVCEvents {
 public:
  /// Something is missing; with the words for the player.
  Event<const std::string&> FormErrorEvent;
  /// The support has answered, or hasn't; with the words for the player.
  Event<const std::string&> SubmitCompleteEvent;
  Event<> SubmitCompleteSuccessEvent;
};

/// Checks a letter and sends it, one at a time.
class FeedbackFormController final : public AbstractController<FeedbackFormModel, FeedbackFormEvents> {
 public:
  FeedbackFormController(Ref<FeedbackFormModel> model, Ref<FeedbackFormEvents> events);

  /// False if the player has to write something else first, of which he is told.
  bool TrySubmit(const std::string& userName, const std::string& email, const std::string& message);

 private:
  void HandleRun() override { CompleteInit(); }
  std::string FindError(const std::string& userName, const std::string& email,
                        const std::string& message) const;
  void HandleSubmitted(FeedbackFormService::Token& token);
  void HandleFailed(FeedbackFormService::Token& token);

  const Ref<FeedbackFormService> _service;
};
