/*
 * Puts texts before the player as toasts or dialogs through PlayerNotices, looking up the
 * translation first where a key is given.
 */
#include "net/errors/Show.h"

#include "framework/Debug.h"
#include "net/errors/FeatureCalls.h"
#include "net/PlayerNotices.h"

using GameLocalization::GetValue;

void show::ToastText(const std::string& text, ToastTheme theme) {
  PlayerNotices::Get().ShowToast(theme, text);
}

void show::LoggedToastText(const std::string& text) {
  ToastText(text);
  Debug::LogWarning(text);
}

void show::LoggedToast(std::string_view key) { LoggedToastText(GetValue(key)); }

void show::Alert(std::string_view key) {
  PlayerNotices::Get().ShowDialog(DialogNotice::Alert(GetValue(key)));
}

void show::TitledAlert(std::string_view key) {
  // A std::string_view can't be joined with "+", hence the copy.
  const std::string prefix(key);
  DialogNotice notice = DialogNotice::Alert(GetValue(prefix + "/DESC"));
  notice.Title = GetValue(prefix + "/TITLE");
  PlayerNotices::Get().ShowDialog(notice);
}

// A row's function never learns the code, so it asks for one slot.
void show::LackingSlot(std::string_view) { FeatureCalls::Get().ShowNotAvaliableSlotsWindow(1); }
