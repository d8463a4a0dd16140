/*
 * Declares the news popup and the arguments it is opened with, which carry the row to show and the
 * game whose router follows the link.
 */
#pragma once

#include "engine/ui/Text.h"
#include "liveops/inbox/Announcements.h"
#include "ui/assets/GameImage.h"
#include "ui/windows/ClosableBaseWindow.h"

class AnnouncementsWindowArgs final : public BaseWindowArgs {
 public:
  // Must be set before the window is shown: OnShow dereferences it unchecked, and the button reads
  // its link from it later.
  AnnouncementsModel::News Notification;
  Ref<IGame> Game;
};

/// One piece of news. Its button leads to where it happens.
class AnnouncementsWindow final : public WindowWhitCloseButton<AnnouncementsWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Announcements/AnnouncementsWindow";

  bool IsFullscreenWindow() const override { return false; }
  void ShowNotification(const protocol::dic::AnnouncementsDic& news);

 private:
  void OnShow(AnnouncementsWindowArgs& args) override;
  void HandleActivity();

  Authored<GameImage> _background{"_background"};
  Authored<GameImage> _image{"_image"};
  Authored<Text> _title{"_title"};
  Authored<Text> _description{"_description"};
  Authored<Text> _btnLabel{"_btnLabel"};
  Authored<Button> _activityButton{"_activityButton"};
};
