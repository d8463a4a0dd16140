/*
 * Checks two signals for new things: the mark on an item's card and the sound of a filled
 * equipment slot. Views are built from markup under the top layer of a test app and fed from a
 * given inventory, while OwnAudio, added to the game as its AudioManager, hands out a HeardAudio
 * that writes down sound names instead of playing them.
 */
#include <gmock/gmock.h>

#include "engine/EnumNames.h"
#include "engine/scene/Templates.h"
#include "session/audio/IGameAudio.h"
#include "session/managers/AudioManager.h"
#include "tests/items/GivenInventory.h"
#include "tests/ui/TestApp.h"
#include "views/items/ArtifactView.h"
#include "views/players/EquipmentView.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class HeardAudio final : public Object, public IGameAudio {
 public:
  void PlayMusic(PlayLists) override {}
  // Stored by enum name, so that a failed expectation prints readable text. Music and sounds given
  // as asset rows leave no trace here.
  void PlaySound(Sounds sound) override { heard.emplace_back(EnumName(sound)); }
  void PlaySound(const Row<protocol::dic::AssetDic>&) override {}
  void StopMusic() override {}

  std::vector<std::string> heard;
};

class OwnAudio final : public AudioManager {
 public:
  using AudioManager::AudioManager;
  Ref<IGameAudio> GameAudio() const override { return audio; }

  const Ref<HeardAudio> audio = Make<HeardAudio>();
};

/// What tells a player that something of his is new.
struct ItemMarksTest : testing::Test {
  // Must happen before a view plays anything, as the sounds are heard only through the manager
  // found in the game.
  ItemMarksTest() { inventory.game->Add<AudioManager>(sound); }
  // Copies the parsed markup into the top layer, where the finger can reach it, and returns the T
  // found in that copy.
  template <class T>
  Ref<T> Show(const std::string& text) {
    return Templates::Get().Parse(text)->Copy(&app.TopLayer())->template GetBelow<T>(true);
  }

  TestApp app;
  GivenInventory inventory{R"(
    artikuls { artikul_id: 1 type_id: 1 quality_id: 1 } item_qualities { quality_id: 1 }
    artikul_types { type_id: 1 possible_slots: 1 })"};
  Ref<OwnAudio> sound = Make<OwnAudio>(inventory.game);
};

TEST_F(ItemMarksTest, ANewThingIsMarkedUntilItIsTouched) {
  // Comes through the controller like news from the server, which is what makes the item count as
  // fresh.
  inventory.manager->controller->ParseSlotChanges({inventory.Change(67, 1)});
  const auto card = Show<ArtifactView>(
      "<ArtifactView at='center' size='80' layout='stack'><ItemKindView field='_artikulView' at='fill'/>"
      "<Text field='_freshIcon' text='new' active='false'/></ArtifactView>");
  card->SetData(inventory.model->GetArtifactBySlotId(67));
  app.test.Advance(0.1);
  EXPECT_TRUE(Finger::FindText("new"));
  // Moving over the card is enough to clear its mark; there is no press. The model's own list of
  // fresh items is not touched by that.
  app.finger.MoveTo(Finger::PointOf(*card));
  app.test.Advance(0.1);
  EXPECT_FALSE(Finger::FindText("new"));
  EXPECT_EQ(inventory.model->Fresh().size(), 1u) << "the chest still counts it among the new ones";
}

TEST_F(ItemMarksTest, AFilledPlaceSoundsButNotTheFirstLook) {
  const auto doll = Show<EquipmentView>(
      "<EquipmentView><Record field='_equipment' EquipmentSlotId='RIGHT_HAND'><EquipmentSlot field='Slot'/>"
      "</Record></EquipmentView>");
  const auto sword = inventory.Put(1, 1);
  doll->SetArtifacts(inventory.model->Equipment());
  // The same equipment again: neither the first filling of the view nor an unchanged repeat may
  // sound.
  doll->SetArtifacts(inventory.model->Equipment());
  EXPECT_THAT(sound->audio->heard, IsEmpty());
  inventory.Put(1, 0);
  doll->SetArtifacts(inventory.model->Equipment());
  EXPECT_THAT(sound->audio->heard, IsEmpty()) << "taken off";
  inventory.Put(1, 1);
  doll->SetArtifacts(inventory.model->Equipment());
  // Exactly one entry: the sound belongs to the change from empty to filled, seen by a view that
  // already had its first look.
  EXPECT_THAT(sound->audio->heard, ElementsAre("SET_ITEM_IN_SLOT"));
}

}  // namespace
