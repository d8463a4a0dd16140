#pragma once

#include "engine/ui/CanvasGroup.h"
#include "items/bank/BankOptionView.h"

/// What a card among several shows, and what happens to it.
struct BankOptionListElementArgs final : Object {
  Ref<BankOptionViewArgs> ViewArgs;
  Callback<void(const Ref<bank::BankOptionData>&)> BuyButtonClickHandler;
  /// A press on a card that isn't selected.
  Callback<void(const Ref<BankOptionListElementArgs>&)> ForceViewSelectedEvent;
};

/// A card among several, of which one is selected: only that one can be bought.
class BankOptionListElement final : public BankOptionView {
 public:
  void Init(Ref<BankOptionListElementArgs> args);
  void SetSelected(bool isSelected);

  void Awake() override;
  void OnDestroy() override;

 private:
  bool ShowFaqButton() const override { return false; }
  bool ShowTitle() const override { return true; }
  void BuyButtonClickHandler() override;
  void HandlePressed() { _args->ForceViewSelectedEvent(_args); }

  Authored<CanvasGroup> _selectedImage{"_selectedImage"};
  /// Covers the whole card.
  Authored<Button> _button{"_button"};
  Ref<BankOptionListElementArgs> _args;
};
