/*
 * Shows a clan's golem in whichever of two windows lies below the sample's object. Start builds
 * the golem as an ordinary user of the practice world, then either fills the info window with his
 * level, items and skills or the war status window with a truce. The practice world is made in
 * Start and dropped in OnDestroy, and every step in between reads its tables.
 */
#include <optional>

#include "clans/golem/GolemInfoWindow.h"
#include "clans/golem/WarStatusWindow.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicAssets.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/isles/ClanBuildingData.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// A clan's golem in one of his windows.
class GolemSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_nick("Solgard");
    info->set_apr_id(202);
    info->set_cult_id(protocol::consts::VALOUR);
    const auto golem = UserData::Create(info, *_practice->dicts);
    if (const auto window = GetObject().GetBelow<GolemInfoWindow>()) {
      ShowInfo(*window, golem);
    } else {
      // Without an info window the other one is taken for granted and dereferenced at once, so the
      // scene must hold one of the two.
      ShowTruce(*GetObject().GetBelow<WarStatusWindow>(), *golem);
    }
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  // Takes the golem as a Ref, not a plain reference, because each item keeps him as its owner.
  void ShowInfo(GolemInfoWindow& window, const Ref<UserData>& golem) const {
    const auto building = std::make_shared<protocol::BuildingInfo>();
    building->set_type(protocol::consts::BUILDING_GOLEM);
    building->set_level(2);
    window.Init(*golem, *world::ClanBuildingData::Create(building, 1, _practice->dicts->D()));
    // The keys 3 and 5 pick the places in the equipment view, and the second numbers are the kinds
    // of the items put there.
    window.GolemEquipmentView().SetArtifacts({{3, MakeItem(62, golem)}, {5, MakeItem(61, golem)}});
    SkillCollection skills;
    // The first pair spells out its type so that the bare braces after it can be read as pairs
    // too. Each id becomes a key of the collection with its value stored as absolute.
    for (const auto& [id, value] : {std::pair{2, 248}, {3, 60}, {6, 34}, {7, 12}, {9, 28}, {11, 8}}) {
      skills[id].AbsoluteValue = value;
    }
    window.SkillsInfoBox().SetSkills(golem, skills);
    window.SkillsInfoBox().SetVisible(true);
  }

  static void ShowTruce(WarStatusWindow& window, const UserData& golem) {
    // The picture follows from the apr id that Start gave the golem, so that id must exist in the
    // tables.
    window.GetBelow<GameAssetViewRawImage>()->SetAssetId(AprDicExt::Get1024AssetId(*golem.Apr()->Data()));
    window.TitleGroup().SetTitle("Golem");
    window.TitleGroup().SetLevel(2);
    window.ShowShield(true);
    auto& panel = window.TruceStatusView();
    panel.SetCurrentState(TruceStatusState::ALL_ENABLED);
    panel.Title().SetText("Magic shield");
    panel.StatusTitle().SetText("The clan is at peace");
    panel.SetBacktime(Make<BackTime>(41'050.0f));
    panel.ShieldButton().GetBelow<Text>()->SetText("Drop shield");
    panel.ShieldButton().Price().Init({}, Money::FromResource(MoneyType::CRYSTALS, 9000));
  }

  // Uses the kind as the item's own id as well. That keeps ids apart as long as each kind is made
  // once, as with 61 and 62 here; two items of one kind would share an id.
  Ref<ArtifactData> MakeItem(uint32_t kind, const Ref<UserData>& owner) const {
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    record->set_art_id(kind);
    record->set_artikul_id(kind);
    const auto item = ArtifactData::Create(record, owner, *_practice->dicts);
    item->OwnerUser = owner;
    return item;
  }

  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::GolemSample);
