#pragma once

#include "engine/ui/PointerHandlers.h"
#include "items/bank/BankPromotions.h"
#include "ui/states/ComponentWithStates.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/accounts/AccountState.h"

class AbstractBacktimeView;
class AccountDataDecorator;
class GameRawImage;
class Text;

/// A kind of premium account, and how long the player still has it. A press opens its window.
class AccountsListItemView final : public ComponentWithStates<AccountState>, public IPointerClickHandler {
 public:
  void SetData(Ref<AccountDataDecorator> data);

  void Start() override;
  void OnPointerClick(PointerData&) override { Select(); }

 private:
  void Select();
  void HandleAccountChanged(const Ref<AccountDataDecorator>& account);
  void ShowTime();

  Authored<SceneObject> _ground{"_ground"};
  Authored<Text> _title{"_title"};
  Authored<GameRawImage> _image{"_image"};
  Authored<GameRawImage> _saleRibbon{"_saleRibbon"};
  Authored<AbstractBacktimeView> _backtimeView{"_backtimeView"};
  AuthoredList<Button> _buttons{"_buttons"};
  Ref<AccountDataDecorator> _data;
};

class AccountsListWindowArgs final : public BaseWindowArgs {};

/// All kinds of premium accounts.
class AccountsListWindow final : public ClosableBaseWindow<AccountsListWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Accounts/AccountsListWindow";

 private:
  void OnShow(AccountsListWindowArgs& args) override;
  void ShowPromotion();
  void HandlePromotionClicked();

  /// The first of those that run; a press leads to the bank.
  Authored<BankPromotionView> _promotion{"_promotion"};
  Template<AccountsListItemView> _defaultListItemTemplate{"_defaultListItemTemplate"};
  Authored<SceneObject> _itemsContainer{"_itemsContainer"};
};
