/*
 * Actions that look at an item or change where and how it is kept: information, moves between bag
 * and chest, taking it from the drops, favourites, and splitting or joining piles. Each class
 * names its action, says when it suits, and hands the work to a controller or a window. `Validate`
 * and `Handle` use the item without a null check, since the base class calls them only after its
 * own. The array at the end puts them all into `ItemMenu`.
 */
#include "data/items/ArtifactData.h"
#include "data/items/InventorySlots.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "items/menu/ItemMenu.h"
#include "items/windows/ConfirmSplitArtifactWindow.h"
#include "protocol/DicInterface.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "ui/toasts/ToastController.h"
#include "ui/windows/PopupController.h"
#include "views/items/ArtifactView.h"

// What an item is, and where it is kept.

using protocol::dic::ArtikulMenuActionDic;

namespace {

// Looked up anew at each use and not kept, so a callback that runs later gets the controller of
// that moment.
Ref<InventoryController> Inventory() { return Game::Instance()->Get<InventoryManager>()->Controller(); }

class InfoArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::INFO_ACTION; }
  // Looking changes nothing, so it is offered for items of other players and for those outside any
  // inventory too.
  Scope ItemScope() const override { return Scope::ANY; }
  bool Validate(IArtifactView&) const override { return true; }
  void Handle(IArtifactView& view) override {
    const auto args = Make<ArtifactInfoPopupWindowArgs>();
    // The window gets the card that was pressed, and not just its item.
    args->ArtifactView = &view;
    args->User = Game::Instance()->Get<UserManager>()->User();
    IApp::Instance().PopupController().Show(view.InfoWindowId(), args);
  }
};

class ToBagArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TO_BAG_ACTION; }
  bool Validate(IArtifactView& view) const override { return ArtifactDataUtils::IsInChest(*view.Artifact()); }
  void Handle(IArtifactView& view) override { Routine::Start(Inventory()->MoveItemToBag(view.Artifact())); }
};

// The counterpart of the move to the bag. Both go by where the item lies now, so once it has
// moved, a new menu offers the way back.
class ToChestArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TO_CHEST_ACTION; }
  bool Validate(IArtifactView& view) const override { return ArtifactDataUtils::IsInBag(*view.Artifact()); }
  void Handle(IArtifactView& view) override { Routine::Start(Inventory()->MoveItemToChest(view.Artifact())); }
};

class TakeFromDropItemContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TAKE_FROM_DROP_ACTION; }
  // The default scope would refuse an item that has been won and not taken yet.
  Scope ItemScope() const override { return Scope::DROP; }
  bool Validate(IArtifactView&) const override { return true; }
  void Handle(IArtifactView& view) override {
    Game::Instance()->Get<ArtifactDropManager>()->Controller()->TakeArtifacts({view.Artifact()});
  }
};

// This action and the next test the same mark in opposite ways, so exactly one of them suits an
// item of the player's own.
class ToFavoritesItemContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::TO_FAV_ACTION; }
  bool Validate(IArtifactView& view) const override { return !view.Artifact()->IsFavorite(); }
  void Handle(IArtifactView& view) override { Inventory()->SetArtifactFavorite(view.Artifact(), true); }
};

class FromFavoritesArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::FROM_FAV_ACTION; }
  bool Validate(IArtifactView& view) const override { return view.Artifact()->IsFavorite(); }
  void Handle(IArtifactView& view) override { Inventory()->SetArtifactFavorite(view.Artifact(), false); }
};

class SplitArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::SPLIT_ACTION; }
  bool Validate(IArtifactView& view) const override {
    // For a stackable item the durability is the size of its pile. A pile of 1 can't be divided; 2
    // is the least that is offered.
    return view.Artifact()->IsStackable() && view.Artifact()->CurrentDurability() > 1;
  }
  void Handle(IArtifactView& view) override {
    // The answer comes later, when the card may show another item. So the callback keeps the item
    // itself, and asks for the controller again, which may be gone by then.
    ConfirmSplitArtifactWindow::Show(view.Artifact(), [artifact = view.Artifact()](uint32_t quantity) {
      if (const auto inventory = Inventory()) {
        Routine::Start(inventory->SplitArtifact(artifact, quantity));
      }
    });
  }
};

class JoinArtifactContextMenuElement final : public AbstractArtifactContextMenuElement {
  Actions ActionId() const override { return ArtikulMenuActionDic::JOIN_ACTION; }
  // Goes by the limit and not by the present size, so a single piece can be joined to others as
  // well.
  bool Validate(IArtifactView& view) const override { return view.Artifact()->StackLimit() > 1; }
  void Handle(IArtifactView& view) override {
    const auto artifact = view.Artifact();
    const uint32_t count = Game::Instance()->Get<InventoryManager>()->GetArtikulCount(artifact->ArtikulId());
    // If this pile holds all that the player has, there is nothing to merge: with 7 in it and 7
    // counted he gets a toast, with 7 of 12 the merge starts. The count is widened first, so a
    // large one can't turn negative in the comparison.
    if (static_cast<int64_t>(count) == artifact->CurrentDurability()) {
      IApp::Instance().ToastController().Show(ToastTheme::Inventory,
                                              GameLocalization::GetValue("INVENTORY/ONE_PILE"));
      return;
    }
    Routine::Start(Inventory()->MergeAllStackableItems(view.Artifact()));
  }
};

// The calls matter here, not the values: they run as the array is initialized. A new class in this
// namespace needs a line here, or no menu will offer it.
const bool ARE_KNOWN[] = {
    ItemMenu::Add<InfoArtifactContextMenuElement>(ItemMenuPlace::Info),
    ItemMenu::Add<ToBagArtifactContextMenuElement>(ItemMenuPlace::ToBag),
    ItemMenu::Add<ToChestArtifactContextMenuElement>(ItemMenuPlace::ToChest),
    ItemMenu::Add<TakeFromDropItemContextMenuElement>(ItemMenuPlace::TakeFromDrop),
    ItemMenu::Add<ToFavoritesItemContextMenuElement>(ItemMenuPlace::ToFavorites),
    ItemMenu::Add<FromFavoritesArtifactContextMenuElement>(ItemMenuPlace::FromFavorites),
    ItemMenu::Add<SplitArtifactContextMenuElement>(ItemMenuPlace::Split),
    ItemMenu::Add<JoinArtifactContextMenuElement>(ItemMenuPlace::Join),
};

}  // namespace
