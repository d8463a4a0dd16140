#pragma once

#include "framework/app/GameManager.h"

class IDiscountTarget;

class DiscountsManager : public GameManager {
 public:
  using GameManager::GameManager;

  /// Shows on it what is cheaper at present.
  virtual void Handle(const Ref<IDiscountTarget>&) {}
};
