/*
 * Builds the common dialogs from localised texts and hands out the one set of hooks through which
 * the interface shows them.
 */
#include "net/PlayerNotices.h"

#include "framework/locale/GameLocalization.h"

DialogNotice DialogNotice::Simple(std::string title, std::string description) {
  DialogNotice notice;
  notice.Title = std::move(title);
  notice.Description = std::move(description);
  notice.Buttons = {{GameLocalization::GetValue("OK")}};
  return notice;
}

DialogNotice DialogNotice::Alert(std::string description) {
  DialogNotice notice = Simple(GameLocalization::GetValue("INFORMATION"), std::move(description));
  notice.ShowCloseButton = false;
  return notice;
}

PlayerNotices& PlayerNotices::Get() {
  // Made at the first call, whatever the order of static initialisation.
  static PlayerNotices notices;
  return notices;
}
