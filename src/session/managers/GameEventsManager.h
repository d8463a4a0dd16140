#pragma once

#include "framework/app/GameManager.h"

class UserInterfaceView;
namespace protocol::dic {
enum EventCategoriesDic_Category : int;
}

class GameEventsManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// The main screen, or none when it goes.
  virtual void SetView(const Ref<UserInterfaceView>&) {}
  virtual void OpenListView(protocol::dic::EventCategoriesDic_Category) { NotBuilt(__func__); }
};
