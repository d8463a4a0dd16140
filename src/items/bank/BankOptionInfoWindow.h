#pragma once

#include "framework/AbstractViewMediator.h"
#include "items/bank/BankOptionView.h"
#include "session/bank/BankController.h"
#include "ui/windows/ClosableBaseWindow.h"
#include "views/items/ArtikulView.h"

/// An item that an offer brings, or a container with all that it may turn out to be.
class BankOptionArtikulContainerView final : public Component {
 public:
  void SetData(const bank::BankOptionArtikulContainerData& data);

 private:
  Authored<ArtikulView> _artikulView{"_artikulView"};
  /// In place of a container's items.
  Authored<ArtikulView> _largeArtikulView{"_largeArtikulView"};
  Authored<Text> _mainTitle{"_mainTitle"};
  Authored<Text> _descText{"_descText"};
  Authored<SceneObject> _artikulsContainer{"_artikulsContainer"};
  Authored<Text> _countText{"_countText"};
  /// All about a container's items.
  Authored<SceneObject> _artikulsGridView{"_artikulsGridView"};
  Template<ArtikulView> _artikulViewTemplate{"_artikulViewTemplate"};
};

class BankOptionInfoWindowArgs final : public BaseWindowArgs {
 public:
  explicit BankOptionInfoWindowArgs(Ref<bank::BankOptionData> option)
      : BankOptionDataWrapper(Make<BankOptionViewArgs>(std::move(option))) {}

  const Ref<BankOptionViewArgs> BankOptionDataWrapper;
};

/// What is in a parcel of the bank: the offer's card, and beside it one thing after the other.
class BankOptionInfoWindow final : public ClosableBaseWindow<BankOptionInfoWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Bank/BankOptionInfoWindow";

  /// The bank is seen round it.
  bool IsFullscreenWindow() const override { return false; }

  BankOptionArtikulContainerView& ArtikulContainerView() const { return *_artikulContainerView; }
  Button& PrevButton() const { return *_prevButton; }
  Button& NextButton() const { return *_nextButton; }
  ::BankOptionView& BankOptionView() const { return *_bankOptionView; }
  Text& BottomDescription() const { return *_bottomDescription; }

 private:
  void OnShow(BankOptionInfoWindowArgs& args) override;

  Authored<BankOptionArtikulContainerView> _artikulContainerView{"_artikulContainerView"};
  Authored<Button> _prevButton{"_prevButton"};
  Authored<Button> _nextButton{"_nextButton"};
  Authored<::BankOptionView> _bankOptionView{"_bankOptionView"};
  Authored<Text> _bottomDescription{"_bottomDescription"};
};

class BankOptionInfoWindowMediator final
    : public AbstractCozyViewMediator<bank::BankModel, bank::BankEvents, bank::BankController,
                                      BankOptionInfoWindow> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<BankOptionInfoWindow>& view) override;
  void ShowCurrent();
  void RequestContents();
  void Step(int by);
  void HandleBuy(BankOptionView& card) { Controller()->BuyOption(card.BankOptionData()); }
  Ref<bank::BankOptionData> Option() const {
    return View()->WindowArgs()->BankOptionDataWrapper->BankOptionData;
  }

  int _currentIndex = 0;
};
