/*
 * Fills the vortex's fight and two pages of its window with made-up data. SquadsSample invents the
 * message that joins a fight, lets the real combat model read it, and builds the field, players,
 * spells and effects from that model. VortexPageSample does the same with a rating model and one
 * page. Numbers are derived from the loop index, so that the pictures come out the same on each
 * run. Both build their practice game in Start and drop it in OnDestroy.
 */
#include <optional>

#include "combat/core/CombatDependencies.h"
#include "competition/vortex/PrizeListElement.h"
#include "competition/vortex/VortexCombatPlayerView.h"
#include "competition/vortex/VortexCombatView.h"
#include "competition/vortex/VortexRatingWindow.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "data/player/UserSettings.h"
#include "data/tables/DictExt.h"
#include "engine/ui/Toggle.h"
#include "framework/time/BackTime.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/ModCombat.pb.h"
#include "protocol/ModRating.pb.h"
#include "tests/gallery/PracticeGame.h"
#include "ui/filters/GenericFilterView.h"

namespace samples {

/// Whoever is named becomes somebody of his own.
class SampleUsers final : public Object, public IUserCache {
 public:
  // Keeps a reference and no copy, so the tables must outlive this cache; here the sample's
  // practice game holds them.
  explicit SampleUsers(const IDictProvider& dicts) : _dicts(dicts) {}

  // Nothing is remembered: asking twice for the same info gives two separate users. Each starts
  // with an empty set of money.
  Ref<UserData> GetData(const Shared<protocol::UserInfo>& info) override {
    const auto user = UserData::Create(info, _dicts);
    user->SetMoney(protocol::ResourceSet());
    return user;
  }
  // Answers with an empty list whatever is asked, so callers must not expect one user for each
  // info.
  std::vector<Ref<UserData>> GetData(const std::vector<Shared<protocol::UserInfo>>&) override { return {}; }
  Ref<UserData> GetDataKeepRatings(const Shared<protocol::UserInfo>& info) override { return GetData(info); }

 private:
  const IDictProvider& _dicts;
};

/// Fills a scene of two squads, as the fight would.
class SquadsSample final : public Component {
 public:
  void Start() override {
    _practice.emplace();
    const auto& dicts = *_practice->dicts;
    // Filled completely before the model is made, since the model gets its users, players and
    // spells through it.
    const auto dependencies = Make<CombatDependencies>();
    dependencies->Game = _practice->game;
    dependencies->DictProvider = _practice->dicts;
    dependencies->UserCache = Make<SampleUsers>(dicts);
    dependencies->CombatPlayerFactory = Make<CombatPlayerFactoryOf<VortexCombatPlayer>>();
    dependencies->CombatSpellFactory = Make<CombatSpellDataFactoryOf<VortexCombatSpellData>>();
    const auto info = MakeInfo();
    // Points at the first player's user info inside the message while sharing ownership of the
    // whole message, so it stays valid without a copy. It requires at least one mage.
    const auto me = dependencies->UserCache->GetData(
        Shared<protocol::UserInfo>(info, info->mutable_players(0)->mutable_user_info()));
    const auto model = Make<VortexCombatModel>(dependencies, Ref<BackTime>(), me, me);
    // Must come before the loop over the players below, because this message is what tells the
    // model of them.
    model->SetJoinToCombatInfo(info);
    _view->GameField().InitField(model->FieldData, Make<TutorialUserSettings>(), 0.15f);
    _view->GameField().ShowAddStones(MakeStones(), 0.1f);
    for (const auto& player : model->Players()) {
      player->SkillsNumbersEnabled = true;
      _view->AddPlayer(As<VortexCombatPlayer>(player))->Init(player, {}, dicts.D());
    }
    ShowMore(*model, dicts.D());
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  // Describes the fight from the side of user 1, who is the first mage, stands on side 1 and has
  // the turn.
  Shared<protocol::combat::JoinToCombatInfo> MakeInfo() const {
    static constexpr const char* NICKS[] = {"Aurelian", "Malgrim", "Marisol", "Old Bram", "Elowen",
                                            "Torvald",  "Lucan",   "Isolde",  "Ignatia",  "Pippin",
                                            "Sunniva",  "Rosalba", "Wren",    "Odo"};
    const auto info = std::make_shared<protocol::combat::JoinToCombatInfo>();
    info->set_my_user_id(1);
    info->set_my_side(1);
    info->set_turn_user_id(1);
    // There are fourteen names, so _mages may be 14 at most; ShowMore takes the third player, so
    // it must be at least 3.
    for (int i = 0; i < *_mages; ++i) {
      auto& player = *info->add_players();
      // The sides alternate: even indexes go to side 1 and odd ones to side 2, which makes seven
      // against seven with fourteen mages.
      player.set_user_side(1 + static_cast<uint32_t>(i % 2));
      player.set_stone_type(static_cast<protocol::combat::StonesTypes>(1 + i % 3));
      auto& user = *player.mutable_user_info();
      user.set_user_id(static_cast<uint64_t>(i + 1));
      user.set_nick(NICKS[i]);
      user.set_level(static_cast<uint32_t>(24 + i % 5));
      // Steps through twelve looks by fives: 1, 6, 11, 4 and so on. As 5 and 12 share no divisor,
      // a look comes again only at the thirteenth mage.
      user.set_apr_id(static_cast<uint32_t>(1 + i * 5 % 12));
      user.set_cult_id(protocol::consts::VALOUR);
      // The sixth mage has fallen. The others lose 760 each step, and the last of fourteen still
      // has 12400 - 9880 = 2520.
      const int health = i == 5 ? 0 : 12'400 - 760 * i;
      // The numbers are added by position, with the health as the fourth, so none may be left out
      // or moved, not even a zero.
      for (const int number :
           {0, 12'400, 100, health, 90 - 6 * i, 1240, 310, 24, 0, 0, 0, 0, 0, 0, 0, 20, 18 - i}) {
        player.add_user_skills()->set_absolute_value(number);
      }
      for (const uint32_t spell : {1, 2, 31, 32}) {
        auto& told = *player.add_spells();
        told.mutable_spell_key()->set_spell_id(spell);
        told.set_level(1);
        // Spells 1 and 31 get 6, spells 2 and 32 get 12.
        told.add_skills(spell % 30 * 6);
      }
    }
    return info;
  }
  static GameFieldComponent::Cells MakeStones() {
    GameFieldComponent::Cells cells;
    for (int i = 0; i < 36; ++i) {
      auto& cell = *cells.Add();
      cell.mutable_coordinate()->set_x(static_cast<uint32_t>(i % 6));
      cell.mutable_coordinate()->set_y(static_cast<uint32_t>(i / 6));
      // Neighbours in a row differ by 2 and those in a column by 3, counted modulo 5, so equal
      // stones never touch along a row or column. The first row reads 1, 3, 5, 2, 4, 1 and the
      // second begins with 4.
      cell.set_stone_id(static_cast<protocol::combat::StonesTypes>(1 + (i * 2 + i / 6) % 5));
    }
    return cells;
  }

  void ShowMore(const VortexCombatModel& model, const Dicts& dicts) const {
    // The slots are counted out before the spells are added to them.
    _view->SpellsDisplay().SetCount(model.SpellSlotsCount());
    for (const auto& spell : model.MyPlayer()->Spells()) {
      spell->Enabled = true;
      spell->Selected = spell->Id() == 31;
      _view->AddSpell(spell);
    }
    for (const auto& player : model.GetTeamPlayersNotContains(1)) {
      // A player without health is not marked, as a fallen one cannot be chosen.
      _view->PanelOf(player)->SetSelect(player->CurrentHealth() > 0);
    }
    _view->ShowHideSkillsNumbersButton().SetIsOn(true);
    _view->TurnStatePointer().SetTurnState(protocol::combat::MY_TURN, 12);
    const auto& friendly = model.Players()[2];
    for (const uint32_t id : {13u, 1u, 3u}) {
      // Each effect gets its own copy of the level's row, held by a shared pointer, so it does not
      // depend on the row in the tables.
      const auto level =
          std::make_shared<protocol::dic::EffectLevelDic>(*DictExt::GetEffectLevelDic(dicts, id, 1));
      friendly->CurrentLongEffects.push_back(Make<EffectData>(DictExt::GetEffect(dicts, id), level));
      // The id doubles as the number of turns, so the three effects show 13, 1 and 3.
      friendly->CurrentLongEffects.back()->LeftTurns = id;
    }
    const auto panel = _view->PanelOf(friendly);
    // The effects were put straight into the player's list, so the panel has to be told; the tip
    // below then finds an effect on it.
    panel->UpdateLongEffects();
    // The scene authors both tips or neither, so the first stands for both in this test.
    if (_effectTip) {
      panel->GetObject().GetBelow<vortex::LongEffect>()->GetData()->CreateContent(*_effectTip);
      panel->GetData()->CreateContent(*_skillsTip);
    }
  }

  Authored<VortexCombatView> _view{"_view"};
  Authored<int> _mages{"_mages", 14};
  Authored<SceneObject> _effectTip{"_effectTip", Field::MAY_MISS};
  Authored<SceneObject> _skillsTip{"_skillsTip", Field::MAY_MISS};
  std::optional<PracticeGame> _practice;
};

/// A page of the vortex's window.
class VortexPageSample final : public Component {
 public:
  // The order matters: Start adds 1 to the value to get the tab, so GREAT_ONES is tab 1 and PRIZES
  // tab 2.
  enum class Page { GREAT_ONES, PRIZES };

  void Start() override {
    _practice.emplace();
    const auto model = Make<VortexRatingModel>(Ref<UserData>());
    // Comes before either page is filled, because the views take their lists from the model.
    model->PopulateGreatTop(MakeTop());
    if (*_page == Page::GREAT_ONES) {
      auto& view = Wake<GreatOnesView>();
      view.SetIsLoaded(true);
      view.Init(model->GreatUsers(), model->Dict());
      view.RatingPointsText().SetText("Votes left today: 2/3");
    } else if (*_page == Page::PRIZES) {
      auto& view = Wake<GreatPrizesView>();
      view.FilterView().Init({{.Title = "Today"}, {.Title = "This week"}});
      view.Prizes().Show(model->Prizes(), "This week");
    }
    GetObject().GetBelow<TabBar>()->Init<int>(
        {{"Vortex", 0}, {"Great ones", 1}, {"Prizes", 2}, {"Your gift", 3}, {"Rules", 4}});
    GetObject().GetBelow<TabBar>()->SelectByIndex(1 + static_cast<int>(*_page));
  }
  void OnDestroy() override { _practice.reset(); }

 private:
  // Finds the page's view, switches it on and gives a reference to it. The scene keeps the view
  // alive, and it must exist, as the result is not checked.
  template <class View>
  View& Wake() const {
    const auto view = GetObject().GetBelow<View>(true);
    view->GetObject().SetActive(true);
    return *view;
  }
  // The values fall with the index, from 18240 points down to 7690 for the sixth user. The index
  // is unsigned, so with an eighth name 615 - 90 * 7 would wrap round to a huge rating.
  static Shared<VortexRatingModel::Top> MakeTop() {
    static constexpr const char* NICKS[] = {"Isolde", "Sunniva", "Old Bram", "Lucan", "Vipra", "Torvald"};
    const auto top = std::make_shared<VortexRatingModel::Top>();
    for (uint32_t i = 0; i < std::size(NICKS); ++i) {
      auto& user = *top->add_users();
      user.mutable_user_info()->set_user_id(i + 1);
      user.mutable_user_info()->set_nick(NICKS[i]);
      user.mutable_user_info()->set_level(40 - i);
      user.mutable_user_info()->set_apr_id(1 + i * 5 % 12);
      user.set_victory_points(18'240 - 2'110 * i);
      user.set_rating_value(615 - 90 * i);
      user.set_great_set_id(1 + i % 3);
    }
    // Id 2 belongs to the second name, so one of the users listed is shown as already voted for.
    top->add_voted_user_ids(2);
    return top;
  }

  Authored<Page> _page{"_page"};
  std::optional<PracticeGame> _practice;
};

}  // namespace samples

COMPONENT(samples::SquadsSample);
COMPONENT(samples::VortexPageSample);
