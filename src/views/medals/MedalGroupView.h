#pragma once

#include "views/medals/MedalView.h"
#include "views/price/Price.h"

class UserData;

/// A cell of a grid of medals: the rank that its owner has, and what the next one costs him.
class MedalGroupView final : public Component {
 public:
  /// Whose medals they are, and who looks at them. Only the owner sees prices.
  void SetUsers(const Ref<UserData>& owner, const Ref<UserData>& loggedUser);
  const Ref<::MedalData>& MedalData() const { return _medalView->MedalData(); }
  void SetMedalData(const Ref<::MedalData>& medalData);
  void SetSaleEnabled(bool isOnSale) { _medalView->SetSaleEnabled(isOnSale); }

  Event<MedalView&> ClickCallback;

  void Awake() override;

 private:
  void HandleClick(MedalView& view) { ClickCallback(view); }

  Authored<MedalView> _medalView{"_medalView"};
  Authored<Price> _price{"_price"};
};

/// One of several ranks, of which one is chosen.
class MedalViewSelectable final : public Component {
 public:
  Ref<::MedalView> MedalView() const { return _medalView; }
  bool IsSelected() const { return _isSelected; }
  void SetIsSelected(bool isSelected);

  /// Not if it is selected already.
  Event<MedalViewSelectable&> SelectEvent;

  void Awake() override;

 private:
  void HandleClick();

  Authored<::MedalView> _medalView{"_medalView"};
  Authored<SceneObject> _selectorView{"_selectorView"};
  bool _isSelected = false;
};
