#pragma once

#include <functional>

#include "data/cost/Money.h"
#include "engine/scene/AuthoredStates.h"
#include "ui/windows/BaseDialogWindow.h"

class NotEnoughResourcesWindowArgs final : public BaseDialogWindowArgs {
 public:
  /// With a button that leads to the bank.
  explicit NotEnoughResourcesWindowArgs(protocol::consts::Resources resource);

  const protocol::consts::Resources ResourceId;
};

/// Tells the player what he has run out of, and how to get more. It opens by itself where a price is refused:
/// `Payer::Refuse`, `ExpectedBillingErrors`.
class NotEnoughResourcesWindow final : public BaseDialogWindow<NotEnoughResourcesWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/NotEnoughResourcesWindow";

  /// A further way to get some, which a feature puts into the row of cards; it may leave out what it can't
  /// help with:
  ///
  ///     static const NotEnoughResourcesWindow::Offer film([](Resources resource, SceneObject& cards) { ...
  ///     });
  class Offer {
   public:
    explicit Offer(std::function<void(protocol::consts::Resources, SceneObject& cards)> add);
  };

  void OnShow(NotEnoughResourcesWindowArgs& args) override;

 private:
  AuthoredStates<MoneyType> _pictures{"_pictures"};
  Authored<SceneObject> _offers{"_offers"};
};
