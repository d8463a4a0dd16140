#pragma once

#include <string>
#include <string_view>

#include "framework/locale/GameLocalization.h"
#include "framework/ToastTheme.h"

/// The ways in which the catalogues' tables show a text. Unless it says otherwise, each takes the text's key.
namespace show {

void ToastText(const std::string& text, ToastTheme theme = ToastTheme::Error);
/// Writes it to the log, too.
void LoggedToastText(const std::string& text);

/// The refusal needs no words.
inline void Nothing(std::string_view) {}
template <ToastTheme THEME>
void ToastOf(std::string_view key) {
  ToastText(GameLocalization::GetValue(key), THEME);
}
inline constexpr auto Toast = ToastOf<ToastTheme::Error>;
void LoggedToast(std::string_view key);
/// A dialog that must be confirmed.
void Alert(std::string_view key);
/// The same with the texts "<key>/TITLE" and "<key>/DESC".
void TitledAlert(std::string_view key);
/// The player's inventory lacks a free slot.
void LackingSlot(std::string_view);

}  // namespace show
