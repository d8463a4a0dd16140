#pragma once

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"
#include "framework/TweenContainer.h"

class BillingManager;
class CanvasGroup;
class Text;

/// What lies in the player's account in the web bank. Hidden if there is nothing in it, or no such account.
class BankBalanceView final : public Component {
 public:
  void Awake() override;
  void Start() override;

 private:
  void Draw();

  Authored<Text> _balance{"_balance"};
  Authored<CanvasGroup> _view{"_view"};
  TweenContainer _tweens;
  Ref<BillingManager> _billing;
};
