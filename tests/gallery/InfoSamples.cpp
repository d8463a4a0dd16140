#include "data/collections/CollectionData.h"
#include "data/info/InformationRows.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/time/BackTime.h"
#include "framework/TriggersAccumulator.h"
#include "player/clan/ClanToolTipViews.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/ConstsRewards.pb.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/looks/AprDicGroup.h"
#include "session/managers/InventoryManager.h"
#include "session/requirements/RequirementsInfoProvider.h"
#include "session/user/UserManager.h"
#include "tests/gallery/PracticeGame.h"
#include "views/players/PlayerRow.h"
#include "views/requirements/RequirementsView.h"
#include "views/rewards/RatingRewardsView.h"
#include "views/tooltips/BacktimeTitleToolTipView.h"
#include "views/tooltips/ItemToolTipView.h"
#include "views/tooltips/MedalToolTipViews.h"
#include "views/tooltips/SkillToolTipInUserInfoView.h"
#include "views/tooltips/UserToolTipView.h"

namespace samples {
namespace {

// Answers with whatever user was put into it instead of looking for a logged-in one. The field has
// to be set before somebody asks, or User returns an empty Ref.
class Users final : public UserManager {
 public:
  using UserManager::UserManager;
  Ref<UserData> User() const override { return user; }

  Ref<UserData> user;
};

// Pretends to a fixed stock: five of kind 12 and one of every other. A demand for three of kind 12
// is therefore covered, and one for four of kind 31 is not, so both outcomes can be shown.
class Bag final : public InventoryManager {
 public:
  using InventoryManager::InventoryManager;
  uint32_t GetArtikulCount(uint32_t artikulId) const override { return artikulId == 12 ? 5 : 1; }
};

/// Players, items and requirements of the practice world.
class InfoWorld {
 public:
  // The own player comes first, because Users hands him out and MakeItem makes him the owner. Both
  // managers are registered under their base types, which is how code that asks the game for a
  // UserManager or InventoryManager gets these.
  InfoWorld() {
    me = MakeUser(1, "Aurelian", 24, 1);
    const auto users = Make<Users>(nullptr);
    users->user = me;
    practice.game->Add<UserManager>(users);
    practice.game->Add<InventoryManager>(Make<Bag>(nullptr));
  }

  // Derives most values from the id and apr, so that different players look different without
  // further arguments.
  Ref<UserData> MakeUser(uint32_t id, const char* nick, uint32_t level, uint32_t apr) const {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(id);
    info->set_nick(nick);
    info->set_level(level);
    info->set_apr_id(apr);
    info->set_rank_id(id % 4);
    // Two neighbouring aprs share a cult: 1 and 2 give 1, 3 and 4 give 2, and 7 gives 4.
    info->set_cult_id((apr + 1) / 2);
    for (uint32_t i = 0; i < 11; ++i) {
      // The division is done first and in whole numbers. For id 2 the first rating is 3480 * 2 =
      // 6960 and the seventh is 497 * 2 = 994.
      info->add_common_ratings(3480 / (i + 1) * id);
    }
    info->add_rating_places(id);
    // Every third id is left without a clan, so that this case is seen too: player 3 has none,
    // players 1, 2, 4 and 5 do.
    if (id % 3 != 0) {
      info->mutable_clan_info()->set_clan_name("Moonlit Oath");
      info->mutable_clan_info()->set_clan_cult_id(4);
    }
    return UserData::Create(info, *practice.dicts);
  }

  // Makes an item of the own player, with the two skill lists taken over in the order given; an
  // empty list adds none. The kind serves as the item's id too, so two items of one kind would
  // share it.
  Ref<ArtifactData> MakeItem(uint32_t kind, std::vector<double> artSkills,
                             std::vector<uint32_t> skills) const {
    const auto record = std::make_shared<protocol::ArtifactInfo>();
    record->set_art_id(kind);
    record->set_artikul_id(kind);
    record->mutable_skills()->mutable_art_skills()->Add(artSkills.begin(), artSkills.end());
    record->mutable_skills()->mutable_user_skills()->Add(skills.begin(), skills.end());
    return ArtifactData::Create(record, me, *practice.dicts);
  }
  Ref<ArtifactData> Sword() const { return MakeItem(22, {40, 34, 12, 1500}, {0, 340, 4, 0, 0, 152}); }

  Ref<RequirementsInfoProvider> MakeRequirements() const {
    RequirementsInfoProvider::Restrictions restrictions;
    // Add appends an entry and rbegin then reaches that same entry, so the two lines must stay
    // together and in this order. The materials below are filled in the same way.
    const auto add = [&](int32_t trigger, int64_t wanted) {
      restrictions.Add()->set_trigger_id(trigger);
      restrictions.rbegin()->set_lower_bound(wanted);
    };
    // A lower bound of 0 asks for no progress, while 100 does, which gives one easy and one harder
    // condition.
    add(900, 0);
    add(911, 100);
    RequirementsInfoProvider::Materials materials;
    materials.Add()->set_reward_id(protocol::consts::REMOVE_MATERIAL);
    for (const uint32_t value : {12, 3, 31, 4}) {
      materials.rbegin()->add_params(value);
    }
    protocol::ResourceSet price;
    price.set_money_game(150'000);
    return Make<RequirementsInfoProvider>(me, me, restrictions, materials,
                                          Make<CostRequirementsInfoProvider>(me, me, price));
  }

  PracticeGame practice;
  Ref<UserData> me;
};

}  // namespace

// Common base of the samples that lay tooltips out side by side. The scene must list at least as
// many columns as the highest index used: four for ToolTipsSample and two for ClanToolTipsSample.
class ToolTipColumns : public Component {
 protected:
  // T is the type of data that the tooltip with this id expects, and callers name it explicitly
  // because it cannot be deduced from a braced list. Nothing here checks that id and type belong
  // together.
  template <class T>
  void Show(size_t column, const char* id, T data) {
    const auto shown = Make<ToolTipData<T>>(id, std::move(data));
    // The width limit is set before the content is created, so that it is known when the panel is
    // built.
    shown->MaxSize.x = 300;
    shown->CreateContent(*_columns[column]);
  }

 private:
  AuthoredList<SceneObject> _columns{"_columns"};
};

/// What a long press explains, each in its own panel.
class ToolTipsSample final : public ToolTipColumns {
 public:
  void Start() override {
    _world.emplace();
    const IDictProvider& provider = *_world->practice.dicts;
    const Dicts dicts = provider.D();
    const auto& me = _world->me;
    Show<Ref<UserData>>(0, UserToolTipView::TOOL_TIP_ID, _world->MakeUser(2, "Elowen", 35, 4));
    Show<std::string>(0, BaseToolTipData::DEFAULT_ID,
                      std::string("Drink it on your own turn. It tastes of plums."));
    Show<BacktimeTitleArgs>(0, BacktimeTitleToolTipView::TOOL_TIP_ID,
                            {"The shield holds for", Make<BackTime>(7452.f)});
    Show<Ref<ArtifactInfoProvider>>(1, ItemToolTipView::TOOL_TIP_ID,
                                    Make<ToolTipArtifactInfoProvider>(me, me, _world->Sword()));
    // Fetched once and used twice: the wrapper goes into the medal's tooltip and its data into the
    // marker's, so both speak of the same medal.
    const auto medal = provider.WrappersStorage()->MedalsDicStorage->GetWrapper(51);
    Show<MedalToolTipVO>(2, MedalToolTipView::TOOL_TIP_ID,
                         {medal, DictExt::GetMedalRank(dicts, 1), Restrictions(), Make<BackTime>(604'800.f)});
    // The id 6 appears in the table lookup and in the value, and the two must agree for the text
    // to fit the number.
    SkillToolTipInUserInfoVO skill{.SkillDic = DictExt::GetUserSkillDic(dicts, 6),
                                   .SkillData = SkillData{6, 620}};
    Show<SkillToolTipInUserInfoVO>(2, SkillToolTipInUserInfoView::TOOL_TIP_ID, skill);
    Show<AprMarkerToolTipVO>(3, MarkerTooltipView::TOOL_TIP_ID, {medal->Data(), "Three wins in a row"});
    const auto collection = CollectionDataFactory(dicts).Create(
        Row<protocol::dic::CollectionsDic>(dicts, &dicts->collections(0)));
    Show<CollectionToolTipVO>(3, CollectionToolTipView::TOOL_TIP_ID, {collection, me, 2});
  }
  void OnDestroy() override { _world.reset(); }

 private:
  // A single condition without materials or price, for the medal's tooltip. It uses the same
  // trigger and bound as the harder condition in InfoWorld::MakeRequirements.
  Ref<RequirementsInfoProvider> Restrictions() const {
    RequirementsInfoProvider::Restrictions restrictions;
    restrictions.Add()->set_trigger_id(911);
    restrictions.rbegin()->set_lower_bound(100);
    return Make<RequirementsInfoProvider>(_world->me, _world->me, restrictions);
  }

  std::optional<InfoWorld> _world;
};

/// What a long press explains on a clan's isle, and the prizes of a contest beside it.
class ClanToolTipsSample final : public ToolTipColumns {
 public:
  void Start() override {
    _world.emplace();
    const Dicts dicts = _world->practice.dicts->D();
    Show<Ref<world::ClanData>>(0, ClanToolTipView::TOOL_TIP_ID, world::ClanData::Create(MakeClan(), dicts));

    // Written by hand instead of read from the tables, so the icon and both texts are filled in
    // here under the content ids that the message type itself defines.
    const auto curse = std::make_shared<protocol::dic::ClanRestrictionDic>();
    const auto icon = curse->add_assets();
    icon->set_content_resource_id(curse->ICON);
    icon->set_asset_id("emoji/🌀");
    const std::pair<int, const char*> texts[] = {
        {curse->TITLE, "A dizzy treasurer"},
        {curse->DESCRIPTION, "Nothing is paid out until the room stops turning."}};
    for (const auto& [id, text] : texts) {
      const auto message = curse->add_messages();
      message->set_content_string_id(static_cast<uint32_t>(id));
      message->set_message(text);
    }
    Show<Row<protocol::dic::ClanRestrictionDic>>(1, ClanCurseToolTipView::TOOL_TIP_ID, curse);

    const auto golem = std::make_shared<protocol::BuildingInfo>();
    golem->set_type(protocol::consts::BUILDING_GOLEM);
    golem->set_level(2);
    Show<Ref<world::ClanBuildingData>>(1, ClanIsleGolemToolTipView::TOOL_TIP_ID,
                                       world::ClanBuildingData::Create(golem, 4, dicts));

    // Each entry pairs a list of rewards with the label of its places. The first has two rewards
    // and the others one, so rows of different length are shown.
    _prizes->SetRewards(
        {{{Crystals(10'000), Things()}, "1"}, {{Crystals(4000)}, "2-3"}, {{Crystals(1000)}, "4-10"}});
    // An empty list on purpose, to show the view when a contest has no prizes.
    _noPrizes->SetRewards({});
  }
  void OnDestroy() override { _world.reset(); }

 private:
  static Shared<protocol::ClanInfo> MakeClan() {
    const auto clan = std::make_shared<protocol::ClanInfo>();
    clan->set_clan_id(7);
    clan->set_title("Moonlit Oath");
    clan->set_cult_id(4);
    clan->mutable_league_info()->set_league_id(2);
    // Fills three lists of eight in step. Ratings fall from 52'000 over 26'000 and 17'333 to
    // 6'500, places run from 1 to 8, and the rank counts from 2 to 9.
    for (uint32_t i = 0; i < 8; ++i) {
      clan->add_total_ratings(52'000 / (i + 1));
      clan->add_rating_places(i + 1);
      clan->add_user_rank_counts(i + 2);
    }
    clan->add_restrictions()->set_backtimer(3'600'000);
    return clan;
  }
  static RewardData Crystals(int64_t amount) {
    RewardInfoDecorator info(protocol::consts::RESOURCES_REWARD);
    // The amount stands first among five parameters, and the other four are zero.
    info.Params = {amount, 0, 0, 0, 0};
    return RewardData(info);
  }
  static RewardData Things() {
    RewardInfoDecorator info(protocol::consts::STACKABLE_ARTIFACT_REWARD);
    info.Params = {12, 5, 31, 40};
    return RewardData(info);
  }

  Authored<RatingRewardsView> _prizes{"_prizes"};
  Authored<RatingRewardsView> _noPrizes{"_noPrizes"};
  std::optional<InfoWorld> _world;
};

/// All there is to know about an item, what an action asks for, one row of each other kind, and players.
class InfoRowsSample final : public Component {
 public:
  void Start() override {
    _world.emplace();
    const auto& me = _world->me;
    _box->SetData(Make<ArtifactInfoProvider>(me, me, _world->Sword()));
    // This item has no user skills at all, in contrast to the sword above it.
    _draught->SetData(
        Make<ArtifactInfoProvider>(me, me, _world->MakeItem(5, {20, 1, 1, 50, 0, 0, 0, 20}, {})));
    _requirements->SetData(_world->MakeRequirements());
    static constexpr const char* NICKS[] = {"Elowen", "Marisol", "Aurelian", "Wren"};
    for (uint32_t i = 0; i < 4; ++i) {
      // Each row is a new copy of the template, placed under _players.
      const auto row = _playerTemplate.Make(_players.Get());
      // Ids run from 2 to 5, so the second player, with id 3, is the one without a clan. The aprs
      // 1, 3, 5 and 7 give each row a different cult. The third shares the own player's nick but
      // is a separate user with id 4.
      row->SetUser(_world->MakeUser(i + 2, NICKS[i], 31 - i, 2 * i + 1));
      // The places come out as 1, 2, 80 and 120, which shows top ranks beside longer numbers. The
      // flag is set for the third row alone.
      row->SetPlace(i < 2 ? i + 1 : 40 * i, i == 2);
      row->SetValue(12'400 - 900 * i, "emoji/⭐");
    }
  }
  void OnDestroy() override { _world.reset(); }

 private:
  Authored<ArtifactInformationBox> _box{"_box"};
  Authored<ArtifactInformationBox> _draught{"_draught"};
  Authored<RequirementsView> _requirements{"_requirements"};
  Authored<SceneObject> _players{"_players"};
  Template<PlayerRow> _playerTemplate{"_playerTemplate"};
  std::optional<InfoWorld> _world;
};

}  // namespace samples

COMPONENT(samples::ToolTipsSample);
COMPONENT(samples::ClanToolTipsSample);
COMPONENT(samples::InfoRowsSample);
