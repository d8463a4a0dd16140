#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/Callback.h"
#include "framework/ToastTheme.h"
#include "framework/UpperCall.h"

enum class ResponseAbilityStatus;
struct PriceHolder;

struct NoticeButton {
  std::string Label;
  /// Called before the dialog closes.
  Callback<void()> Action{};
  /// Shown on the button; perhaps none.
  std::shared_ptr<const PriceHolder> Price{};
};

/// A dialog of words and buttons, each of which closes it.
struct DialogNotice {
  /// One that the player has to confirm: titled "Information", with an OK button and no other way out.
  static DialogNotice Alert(std::string description);
  /// With an OK button.
  static DialogNotice Simple(std::string title, std::string description);

  std::string Title;
  std::string Description;
  std::vector<NoticeButton> Buttons;
  bool ShowCloseButton = true;
  /// Above all other windows.
  bool IsSystem = false;
  /// Called once it is closed, however that came.
  Callback<void()> Closed;
};

/// How the connection and the error catalogues speak to the player. The interface fills in the lines when the
/// application starts.
struct PlayerNotices {
  static PlayerNotices& Get();

  UpperCall<void(ToastTheme, const std::string& text)> ShowToast{"PlayerNotices::ShowToast"};
  /// The answer closes the dialog; it may be called later than that.
  UpperCall<Callback<void()>(const DialogNotice&)> ShowDialog{"PlayerNotices::ShowDialog"};

  /// How well the server answers, and whether an answer is overdue.
  UpperCall<void(ResponseAbilityStatus)> ShowResponseAbility{"PlayerNotices::ShowResponseAbility"};
  UpperCall<void(bool isExceeded)> ShowResponseTimeExceeded{"PlayerNotices::ShowResponseTimeExceeded"};
};
