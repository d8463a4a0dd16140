#pragma once

#include "framework/app/GameManager.h"
#include "session/discounts/IDiscountHandler.h"
#include "session/discounts/IDiscountsProvider.h"

class DiscountsController;
class UserData;

/// What is cheaper for the player, and since when he may know: from level 4 on.
class DiscountsManager : public GameManager, public IDiscountHandler {
 public:
  static constexpr uint32_t MIN_LEVEL_TO_SHOW_DISCOUNTS = 4;
  static bool AllowShowDiscounts(const UserData& user);

  using GameManager::GameManager;

  /// Always there, and the same for as long as the game runs.
  Ref<IDiscountsProvider> DiscountsProvider() const { return _provider; }
  /// None until the feature runs.
  virtual Ref<DiscountsController> Controller() const { return {}; }

  void Handle(const Ref<IDiscountTarget>& target) override;

 protected:
  const Ref<DiscountsProviderDecorator>& Provider() const { return _provider; }

 private:
  const Ref<DiscountsProviderDecorator> _provider = Make<DiscountsProviderDecorator>();
};
