/*
 * Gives one player of the practice world a set of medals and shows them as groups, as ranks of a
 * single medal and beside collections. Awake works in order: it fills the player, adds the two
 * managers to the game, builds the medals model from the player and the group storage, and then
 * fills the three authored lists. The views' counts come from the scene, while the values they get
 * are worked out from their positions.
 */
#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "protocol/Common.pb.h"
#include "protocol/ModMain.pb.h"
#include "session/managers/MedalsManager.h"
#include "session/user/UserManager.h"
#include "tests/gallery/PracticeGame.h"
#include "views/collections/CollectionView.h"
#include "views/medals/MedalGroupView.h"

namespace samples {
namespace {

// Answers User() with whatever was put in the field, which is null until Awake assigns it.
class Owner final : public UserManager {
 public:
  using UserManager::UserManager;
  Ref<UserData> User() const override { return user; }

  Ref<UserData> user;
};

class Medals final : public MedalsManager {
 public:
  using MedalsManager::MedalsManager;
  // The method has the same name as the type it returns, so the type needs the leading colons.
  const Ref<::MedalDicGroupStorage>& MedalDicGroupStorage() const override { return groups; }

  Ref<::MedalDicGroupStorage> groups;
};

}  // namespace

/// Medals and collections of the practice world, held and not.
class MedalSample final : public Component {
 public:
  void Awake() override {
    const auto info = std::make_shared<protocol::UserInfo>();
    info->set_user_id(1);
    info->set_cult_id(1);
    info->set_apr_id(1);
    const auto user = UserData::Create(info, *_practice.dicts);
    protocol::ResourceSet money;
    money.set_money_game(250);
    user->SetMoney(money);
    for (const uint32_t id : {1, 31, 32, 43, 51, 61}) {
      const auto medal = std::make_shared<protocol::main::MedalInfo>();
      medal->set_medal_id(id);
      user->Medals.push_back(medal);
    }
    const auto owner = Make<Owner>(nullptr);
    owner->user = user;
    _practice.game->Add<UserManager>(owner);
    const auto medals = Make<Medals>(nullptr);
    medals->groups = Make<MedalDicGroupStorage>(*_practice.dicts);
    _practice.game->Add<MedalsManager>(medals);
    _medals = Make<MedalsModel>(user, user, medals->groups);
    _medals->SetMedals(user->Medals);
    // 13 is not among the ids given to the player above, so the last group shows a medal that was
    // not handed out. With six ids here, the scene may hold at most six groups.
    const uint32_t shown[] = {1, 31, 43, 51, 61, 13};
    for (size_t i = 0; i < _groups.Count(); ++i) {
      _groups[i]->SetUsers(user, user);
      _groups[i]->SetMedalData(_medals->GetMedalData(shown[i]));
      _groups[i]->SetSaleEnabled(i == 4);
    }
    for (size_t i = 0; i < _ranks.Count(); ++i) {
      const auto& medal = _medals->GetMedalData(31);
      // Ranks count from one, positions from zero: the selected view at i = 1 shows rank 2.
      const auto rank = static_cast<uint32_t>(i + 1);
      _ranks[i]->MedalView()->SetData(medal->MedalDicGroup()->GetMedalDicByRank(rank));
      _ranks[i]->MedalView()->SetAchieved(medal->IsMedalAchieved(rank));
      _ranks[i]->SetIsSelected(i == 1);
    }
    const Dicts dicts = _practice.dicts->D();
    const CollectionDataFactory factory(dicts);
    for (int i = 0; i < static_cast<int>(_collections.Count()); ++i) {
      const auto collection = factory.Create(PartOf(dicts, dicts->collections(i)));
      // Ranks go 2, 1, 0 for the first three collections, and the last argument below goes 2, 2,
      // 1. Three is the limit, since i = 3 would give -1 and wrap to a huge unsigned rank.
      collection->SetRank(static_cast<uint32_t>(2 - i));
      _collections[static_cast<size_t>(i)]->SetInfo(collection, user, static_cast<uint32_t>(2 - i / 2));
    }
  }

 private:
  // Declared first so that it is built before the other members and destroyed after them.
  PracticeGame _practice;
  Ref<MedalsModel> _medals;
  AuthoredList<MedalGroupView> _groups{"_groups"};
  AuthoredList<MedalViewSelectable> _ranks{"_ranks"};
  AuthoredList<CollectionView> _collections{"_collections"};
};

}  // namespace samples

COMPONENT(samples::MedalSample);
