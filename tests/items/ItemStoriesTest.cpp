/*
 * Plays a player who presses at random while the server changes things, cuts the line and hands
 * out loot, then checks that both sides hold the same items. Each step of the long story picks a
 * menu action, a window button, a server event or a cut connection. Settle closes the windows and
 * waits until Seen, the client's view, equals True, the server's. Choices come from one seeded
 * generator, so adding or removing a draw changes the story after it. Two shorter tests use the
 * same helpers on loot alone.
 */
#include <map>
#include <random>

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Button.h"
#include "items/menu/ItemMenu.h"
#include "net/SrvCommand.h"
#include "practice/items/Items.h"
#include "practice/player/Purse.h"
#include "practice/World.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/ConstsServices.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/inventory/InventoryController.h"
#include "session/managers/ArtifactDropManager.h"
#include "session/managers/InventoryManager.h"
#include "session/user/UserManager.h"
#include "tests/session/WholeGame.h"
#include "ui/elements/Links.h"
#include "ui/windows/PopupController.h"
#include "views/dialogs/ConfirmSellUserArtifactWindow.h"
#include "views/items/ArtifactView.h"
#include "views/rewards/ArtifactRewardRender.h"
#include "views/rewards/RewardsRender.h"

namespace {

/// A player who presses whatever there is, faster than the server answers.
class ItemStories : public WholeGame {
 protected:
  void SetUp() override {
    Start();
    ASSERT_TRUE(GetsIntoGame());
    inventory = ::Game::Instance()->Get<InventoryManager>();
    drops = ::Game::Instance()->Get<ArtifactDropManager>()->Controller();
    // One card without a parent serves for all item presses; PressItem only gives it other data.
    card = Templates::Get().Parse("<ItemView/>")->Copy(nullptr)->Get<ArtifactView>();
  }

  // Gives 0 to count - 1. The count must not be 0, which is why callers leave early on empty
  // lists.
  size_t Any(size_t count) { return random() % count; }
  static PopupController& Windows() { return IApp::Instance().PopupController(); }

  using Contents = std::map<uint32_t, std::string>;
  // Used for both sides, so equal items give equal text: id, a star for favourites, and the
  // skills.
  static std::string Describe(const protocol::ArtifactInfo& info, bool isFavorite) {
    return std::to_string(info.art_id()) + (isFavorite ? "* " : " ") + info.skills().ShortDebugString();
  }
  Contents Seen() const {
    Contents contents;
    for (const auto& item : inventory->Model()->Artifacts()) {
      contents[static_cast<uint32_t>(item->SlotId())] = Describe(*item->ArtifactInfo(), item->IsFavorite());
    }
    // The mark is added to the item's text or, if that slot is empty, makes an entry of its own.
    // So the number of open slots is compared along with the items.
    contents[static_cast<uint32_t>(inventory->Model()->HighestSlot())] += " the last slot";
    return contents;
  }
  Contents True() {
    Contents contents;
    // The server's memory is touched only inside Do, here and in the other helpers.
    server.Do([&] {
      const auto& items = server.Remembered<practice::Items>();
      for (const practice::Item* item : items.All(practice::Place::SLOT)) {
        contents[item->place.slot] = Describe(item->info, item->isFavorite);
      }
      contents[items.LastSlot()] += " the last slot";
    });
    return contents;
  }
  std::vector<std::string> Faults() const {
    std::vector<std::string> faults;
    for (const auto& entry : test.log) {
      if (entry.kind == Log::Kind::EXCEPTION) {
        faults.push_back(entry.text);
      }
    }
    return faults;
  }

  /// Chooses something in an item's menu.
  void PressItem() {
    // A copy, as the loot is appended to it: things in the drop are pressed as well as those in
    // slots.
    auto items = inventory->Model()->Artifacts();
    std::ranges::copy(drops->GetDrop(protocol::main::DEFAULT_DROP), std::back_inserter(items));
    if (items.empty()) {
      return;
    }
    card->SetData(items[Any(items.size())]);
    const auto actions = ItemMenu::GetElements({}, *card);
    if (!actions.empty()) {
      const auto& action = actions[Any(actions.size())];
      action->Press(*card);
      // One time in three the same action comes again at once, chosen from a list made before the
      // first press changed anything.
      if (Any(3) == 0) {
        action->Press(*card);
      }
    }
  }
  /// Presses something in the window on top, sometimes twice in one frame.
  void PressWindow() {
    const auto window = Windows().TopWindow();
    if (!window) {
      return;
    }
    auto buttons = window->GetObject().AllBelow<Button>();
    // Only what a player could really press is kept. A window with nothing of the kind is closed,
    // so that it cannot block the story.
    std::erase_if(buttons, [](const auto& button) {
      return !button->GetObject().IsActive() || !button->IsInteractable();
    });
    if (buttons.empty()) {
      window->Close(WindowCloseReason::button);
      return;
    }
    // Holding a Ref keeps the button alive for the second click, even if the first one closes its
    // window.
    const auto button = buttons[Any(buttons.size())];
    // A button counts as connected if it has a listener or carries a link router.
    EXPECT_TRUE(!button->ClickedEvent.IsEmpty() || button->Get<WikiUriRouter>())
        << button->GetObject().Name() << " in " << window->WindowId() << " does nothing";
    button->ClickedEvent();
    if (Any(3) == 0) {
      button->ClickedEvent();
    }
  }
  /// The server's own doings.
  void ChangeWorld() {
    static constexpr uint32_t KINDS[] = {5, 12, 22, 24, 11, 4, 45, 23, 31, 52};
    // All three numbers are drawn whatever happens next, so each call uses the same amount of the
    // random sequence.
    const uint32_t kind = KINDS[Any(std::size(KINDS))];
    // Of the five values, 0 gives one to three items, 1 takes one away, 2 wears things down, and 3
    // and 4 both pay wages, which keeps the player able to buy.
    const size_t what = Any(5);
    const size_t which = random();
    server.Do([&] {
      auto& items = server.Remembered<practice::Items>();
      const auto all = items.All(practice::Place::SLOT);
      switch (what) {
        case 0:
          items.Give(kind, 1 + static_cast<uint32_t>(which % 3));
          break;
        case 1:
          if (!all.empty()) {
            items.Take(all[which % all.size()]->info.art_id());
          }
          break;
        case 2:
          items.Wear();
          break;
        default: {
          protocol::ResourceSet wages;
          wages.set_money_game(2000);
          wages.set_money_real(20);
          Earn(server.Remembered<practice::Purse>(), wages);
        }
      }
    });
  }
  // Replaces the drop on both sides: the server's old loot goes first, then one of each kind is
  // given, and the client is told the result.
  void WinLoot() {
    std::vector<Shared<protocol::ArtifactInfo>> loot;
    server.Do([&] {
      constexpr practice::Place PLACE{practice::Place::DROP, protocol::main::DEFAULT_DROP};
      auto& items = server.Remembered<practice::Items>();
      for (const practice::Item* item : items.InDrop(PLACE.slot)) {
        items.Take(item->info.art_id());
      }
      for (const uint32_t kind : {22u, 12u, 24u, 28u}) {
        items.Give(kind, 1, PLACE);
      }
      for (const practice::Item* item : items.InDrop(PLACE.slot)) {
        // Copies each record, so the client's loot does not change or vanish with the server's
        // items.
        loot.push_back(std::make_shared<protocol::ArtifactInfo>(item->info));
      }
    });
    drops->SetDrop(protocol::main::DEFAULT_DROP, loot);
  }

  // Returns with both sides equal or fails. A fatal assertion only leaves this function, so
  // callers wrap it in ASSERT_NO_FATAL_FAILURE to stop as well.
  void Settle() {
    Windows().CloseAll(WindowCloseReason::button);
    const auto payer = ::Game::Instance()->Get<UserManager>()->Payer();
    // The last request may still be on its way, and change both once more.
    if (!test.RunFastUntil([&] { return !payer->IsPaying() && Seen() == True(); })) {
      EXPECT_FALSE(payer->IsPaying());
      ASSERT_EQ(Seen(), True());
    }
  }

  // A fixed seed gives the same sequence of numbers in every run.
  std::mt19937 random{24};
  Ref<InventoryManager> inventory;
  Ref<IArtifactDrop> drops;
  Ref<ArtifactView> card;
};

TEST_F(ItemStories, ClientAndServerHoldTheSameThingsAfterAThousandSteps) {
  for (int step = 1; step <= 1000; ++step) {
    SCOPED_TRACE(step);
    // Of 100 values, 45 press an item, 40 a window, 10 change the world, 3 bring loot, 1 takes the
    // whole drop and 1 cuts the line.
    const size_t what = Any(100);
    if (what < 45) {
      PressItem();
    } else if (what < 85) {
      PressWindow();
    } else if (what < 95) {
      ChangeWorld();
    } else if (what < 98) {
      WinLoot();
    } else if (what < 99) {
      drops->TakeAllDrop(protocol::main::DEFAULT_DROP);
    } else {
      server.Cut();
    }
    // With 0 frames the next step falls into the same frame, so presses can overlap before
    // anything is answered.
    for (size_t frames = Any(4); frames > 0; --frames) {
      test.StepFrame();
    }
    // Comparing twenty times along the way narrows a difference down to the last 50 steps.
    if (step % 50 == 0) {
      ASSERT_NO_FATAL_FAILURE(Settle());
    }
  }
  EXPECT_THAT(Faults(), testing::IsEmpty());

  // Nothing is thought to be under way for ever: all of it can be sold. The last step's request may still be
  // on its way, a line that seems too slow loses some sales, and with a new one comes loot that was lying.
  EXPECT_TRUE(test.RunUntil([&] {
    const auto items = inventory->Model()->Artifacts();
    for (const auto& item : items) {
      Routine::Start(inventory->Controller()->SellItem(item));
    }
    return items.empty();
  })) << testing::PrintToString(Seen());
}

TEST_F(ItemStories, ADropHoldsOnlyWhatTheServerStillHas) {
  using namespace protocol::main;
  const auto isGone = [this] { return drops->GetDrop(DEFAULT_DROP).empty(); };
  WinLoot();
  // The server carries the request out but its answer gets lost, so the client must find out by
  // other means that the loot is gone.
  server.LoseAnswer(protocol::consts::MAIN, TAKE_ALL_DROP);
  drops->TakeAllDrop(DEFAULT_DROP);
  EXPECT_TRUE(test.RunFastUntil(isGone)) << "taken, but the line ended before the answer";

  WinLoot();
  // Empties the drop on the server alone; the client still shows the old loot until it asks.
  server.Do([&] {
    auto& items = server.Remembered<practice::Items>();
    for (const practice::Item* item : items.InDrop(DEFAULT_DROP)) {
      items.Take(item->info.art_id());
    }
  });
  drops->RequestGetLastDrop(DEFAULT_DROP);
  EXPECT_TRUE(test.RunFastUntil(isGone)) << "the next drop of its type is an empty one";
}

TEST_F(ItemStories, WhatLiesUnderAWonFightIsTakenAndSoldOnce) {
  const auto panel =
      Templates::Get().Parse("<LargeRewards/>")->Copy(&World::Get().Root())->Get<RewardsRender>();
  RewardData loot = RewardData::Create(protocol::consts::ARTIFACTS_REWARD);
  // The reward names only the drop, and the panel shows what lies in it, so WinLoot comes before
  // each Render.
  loot.CustomParams = RewardDropParams{protocol::main::DEFAULT_DROP, {}};
  const auto pressTwice = [](const Ref<Button>& button) {
    button->ClickedEvent();
    button->ClickedEvent();
  };
  const auto isGone = [this] { return drops->GetDrop(protocol::main::DEFAULT_DROP).empty(); };

  WinLoot();
  panel->SetRewards({loot}).Render();
  pressTwice(Ref<Button>(&panel->GetObject().GetBelow<ArtifactRewardRender>()->Buttons()->TakeAllBtn()));
  ASSERT_TRUE(test.RunFastUntil(isGone));
  EXPECT_EQ(Count(protocol::consts::MAIN, protocol::main::TAKE_ALL_DROP), 1);

  WinLoot();
  panel->SetRewards({loot}).Render();
  pressTwice(Ref<Button>(&panel->GetObject().GetBelow<ArtifactRewardRender>()->Buttons()->SellAllBtn()));
  // Should the double press have opened more than one question, each is confirmed twice; still
  // only one sale may be sent.
  for (const auto& question : Windows().GetWindows<ConfirmSellUserArtifactWindow>()) {
    for (const auto& button : question->GetObject().AllBelow<Button>()) {
      const auto label = button->GetObject().AllBelow<Text>();
      if (!label.empty() && label[0]->GetText() == GameLocalization::GetValue("SELL")) {
        pressTwice(button);
      }
    }
  }
  ASSERT_TRUE(test.RunFastUntil(isGone));
  // Waits for the money and slots to agree before the requests are counted, so a late second
  // request would be included.
  ASSERT_NO_FATAL_FAILURE(Settle());
  EXPECT_EQ(Count(protocol::consts::MAIN, protocol::main::SELL_ALL_FROM_DROP), 1);
  EXPECT_THAT(Faults(), testing::IsEmpty());
}

}  // namespace
