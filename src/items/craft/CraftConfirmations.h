/*
 * Declares two confirmation windows of the craft screen, each with an args class that carries what
 * it has to show. The static Show is the way in; HandleContent then takes the data from the args.
 */
#pragma once

#include "session/craft/CraftSchemeData.h"
#include "ui/windows/BaseDialogWindow.h"

class ArtikulView;
// Used below by reference and through a shared pointer, for which the incomplete type is enough.
class Money;
class Price;

class ConfirmCancelCraftWindowArgs final : public BaseDialogWindowArgs {
 public:
  // Const, as the window shows the amount and does not change it.
  std::shared_ptr<const Money> Back;
};

/// Asks before work is given up, and tells what the player gets back.
class ConfirmCancelCraftWindow final : public BaseDialogWindow<ConfirmCancelCraftWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Craft/ConfirmCancelCraftWindow";

  static Ref<ConfirmCancelCraftWindow> Show(const Money& back, Callback<void()> confirmed);

 protected:
  void HandleContent() override;

 private:
  Authored<Price> _price{"_price"};
};

class ConfirmDeleteCraftSchemeWindowArgs final : public BaseDialogWindowArgs {
 public:
  // The whole scheme, because the window needs both the player's quantity and the artikul.
  Ref<CraftSchemeData> CraftScheme;
};

/// Asks before all copies of a recipe are deleted.
class ConfirmDeleteCraftSchemeWindow final : public BaseDialogWindow<ConfirmDeleteCraftSchemeWindowArgs> {
 public:
  static constexpr const char* WINDOW_ID = "Prefabs/UI/Windows/Craft/ConfirmDeleteCraftSchemeWindow";

  static Ref<ConfirmDeleteCraftSchemeWindow> Show(Ref<CraftSchemeData> scheme, Callback<void()> confirmed);

 protected:
  void HandleContent() override;

 private:
  Authored<ArtikulView> _artikulView{"_artikulView"};
};
