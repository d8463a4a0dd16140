#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"
#include "ui/tooltips/ToolTipData.h"

class GameRawImage;
class ProgressBar;
class Text;
class UserData;
namespace protocol {
class UserInfo;
}

/// One of two who fight each other in a bracket. Held, he tells who he is.
class PlayerBattleViewBase : public Component, public IPointerClickHandler, public IToolTipDataProvider {
 public:
  /// A share of the whole; nobody without health has any.
  void SetHealth(int32_t value);
  /// Marks the player himself, or whom he has chosen.
  SceneObject& SelectImage() const { return *_selectImage; }
  const Ref<::UserData>& UserData() const { return _userData; }
  uint64_t UserId() const;

  Event<PlayerBattleViewBase&> ClickedEvent;

  void OnPointerClick(PointerData&) override { ClickedEvent(*this); }
  Ref<BaseToolTipData> GetData() override;
  void OnDestroy() override { _userData = nullptr; }

 protected:
  /// `currentHealth` out of `TotalHealth()`.
  void Init(const protocol::UserInfo& user, uint32_t currentHealth);
  virtual uint32_t TotalHealth() const = 0;
  /// Of the player's own nick.
  virtual Color PlayerColor() const;

 private:
  Authored<Text> _nickname{"_nickname"};
  Authored<ProgressBar> _health{"_health"};
  Authored<GameRawImage> _cultIcon{"_cultIcon"};
  Authored<GameRawImage> _face{"_face"};
  Authored<SceneObject> _selectImage{"_selectImage"};
  Ref<::UserData> _userData;
};
