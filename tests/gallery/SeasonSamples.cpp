/*
 * Shows the season's part of the clan window: the page of squads or the page of the player's
 * class. Start builds the practice game, a player with some money, a payer on that player and a
 * season with the dolls of the tables. ShowSquads or ShowClass then makes a model from these,
 * wakes its page and hands the data over. OnDestroy lets go of them in the opposite order, with
 * the practice game last.
 */
#include <optional>

#include "clans/info/ClanInfoPages.h"
#include "clans/squads/ClassView.h"
#include "clans/squads/SquadView.h"
#include "data/caches/ArtifactCache.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"
#include "tests/gallery/PracticeGame.h"

namespace samples {

/// What the window about the player's clan tells of the season of the colossi.
class SeasonPageSample final : public Component {
 public:
  enum class Page { SQUADS, CLASS };

  void Start() override {
    _practice.emplace();
    const Dicts& dicts = _practice->dicts->D();
    _users = Make<Users>(_practice->dicts);
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(1);
    info->set_apr_id(1);
    const auto user = _users->GetData(info);
    protocol::ResourceSet money;
    money.set_money_game(600);
    // The payer below is made on this user, so the money is set first.
    user->SetMoney(money);
    _payer = Make<BalancePayer>(user);
    _season = Make<WorldAxisModel>(nullptr, user, _practice->dicts);
    _season->SeasonActive = true;
    for (const auto& row : dicts->dolls_info()) {
      // Holds a pointer to the row inside the tables, so the row must not be a copy: the loop
      // variable has to stay a reference.
      _season->AvaliableDolls.push_back({dicts, &row});
    }
    // Needs at least one doll in the tables, as back() of an empty list is undefined.
    _season->SelectedDoll = _season->AvaliableDolls.back();
    *_page == Page::SQUADS ? ShowSquads(user) : ShowClass(user);
  }
  void OnDestroy() override {
    // exchange empties the field before the payer is disposed, so nothing happens if Start hasn't
    // run or if this is called twice.
    if (const auto payer = std::exchange(_payer, {})) {
      payer->Dispose();
    }
    _season = nullptr;
    _users = nullptr;
    _practice.reset();
  }

 private:
  // Makes users straight from their info and the practice tables, without a cache: two calls with
  // the same info each create a user. The overload for lists gives an empty list whatever it is
  // asked for.
  class Users final : public Object, public IUserInfoWrapper {
   public:
    explicit Users(Ref<IDictProvider> dicts) : _dicts(std::move(dicts)) {}
    Ref<UserData> GetData(const Shared<protocol::UserInfo>& info) override {
      return UserData::Create(info, *_dicts);
    }
    std::vector<Ref<UserData>> GetData(const std::vector<Shared<protocol::UserInfo>>&) override { return {}; }

   private:
    const Ref<IDictProvider> _dicts;
  };

  template <class View>
  View& Wake() const {
    // The page is found through ClanInfoPages, which must be below this object.
    const auto view = GetObject().GetBelow<ClanInfoPages>()->PageWith<View>();
    view->GetObject().SetActive(true);
    return *view;
  }

  void ShowSquads(const Ref<UserData>& user) const {
    SquadModel model(user, {}, _season, _users);
    protocol::colossus::ProtoGetPartyInfoAns answer;
    auto& party = *answer.add_parties();
    party.set_party_id(1);
    constexpr const char* NICKS[] = {"Isolde", "Old Bram", "Aurelian", "Corvin"};
    // Five slots but four nicks: the last slot gets just its id and stands for a free place.
    for (uint32_t i = 0; i < 5; ++i) {
      auto& slot = *party.add_slots();
      slot.set_slot_id(i + 1);
      if (i < std::size(NICKS)) {
        // The third member has id 1, which is the player's own; the others get 10, 11 and 13. The
        // dolls' ids are 1, 4, 7 and 10.
        slot.set_user_id(i == 2 ? 1 : 10 + i);
        slot.set_nick(NICKS[i]);
        slot.mutable_doll()->set_apr_id(i * 3 + 1);
      }
    }
    // The parties go into the model before the view is given it.
    model.PopulateParties(answer.parties());
    auto& view = Wake<SquadView>();
    view.SetContentState(SquadViewState::DEFAULT);
    view.Init(model, _payer);
    view.SetSeason("Season ends in", Make<BackTime>(40'000.0f));
    view.SetClass("Your class: Healer", "pictures/mages/love-woman");
    view.SetSquad("Your squad: First squad");
    view.SetMembersInClan("Members in the clan: 32");
    // These texts are fixed and not counted from the party, so they must be changed together with
    // the slots above: four members and one free place.
    view.SetPlaces("Members in squads: 4", "Free places: 1");
  }

  void ShowClass(const Ref<UserData>& user) const {
    ClassModel model(user, _season, _users, Make<ArtifactCache>(user, _practice->dicts), {});
    auto& view = Wake<ClassView>();
    view.SetCurrentState(ClassViewState::DESCRIPTION);
    view.ClassFilter().Init(model.SubFilterData());
    view.ClassFilter().SelectByIndexSilent(2);
    view.TabBar().Init<ClassViewState>(
        {{"Description", ClassViewState::DESCRIPTION}, {"Equipment", ClassViewState::EQUIPMENT}});
    view.TabBar().SelectByIndex(0);
    view.UpdateDollInfo(model.Dolls().back());
    view.Spells().SetTitle("Spells");
    std::vector<Ref<SpellItemArgs>> spells;
    // The second argument comes from the id: 13 gives 13 % 3 + 1 = 2, 1 gives 2 and 2 gives 3. The
    // ids must be in the spell table, since the result is dereferenced.
    for (const uint32_t id : {13, 1, 2}) {
      spells.push_back(Make<SpellItemArgs>(*DictExt::GetSpell(model.Dict(), id), id % 3 + 1));
    }
    view.Spells().SetData(SpellListArgs(std::move(spells)));
    const auto wand = std::make_shared<protocol::ArtifactInfo>();
    wand->set_art_id(1);
    wand->set_artikul_id(63);
    // Stored in the model first, because the next line reads the equipment back from it by slot.
    // It is filled even though the description tab is the one selected.
    model.SetArtifact(1, wand);
    view.Equipment().SetArtifacts(model.ArtifactsBySlotId());
  }

  Authored<Page> _page{"_page"};
  Ref<Users> _users;
  std::optional<PracticeGame> _practice;
  Ref<BalancePayer> _payer;
  Ref<WorldAxisModel> _season;
};

}  // namespace samples

COMPONENT(samples::SeasonPageSample);
