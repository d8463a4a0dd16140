/*
 * Turns protocol messages about squads into plain structures and keeps them in one list.
 * PopulateParties replaces that list, while ParsePartyChanges merges into it and then writes the
 * player's own squad into the shared WorldAxisModel. Both build places through MakeSlot, which
 * decides whether a place is taken and whether it is the player's; OwnParty relies on that mark.
 */
#include "clans/squads/SquadModel.h"

#include <algorithm>

#include "data/caches/UserCacheBasicInfo.h"
#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModColossus.pb.h"

using namespace protocol::colossus;

SquadModel::SquadModel(Ref<UserData> user, Ref<::ClanInfoModel> clanInfoModel,
                       Ref<::WorldAxisModel> worldAxisModel, Ref<IUserInfoWrapper> users)
    : AbstractModel(std::move(user)),
      _clanInfoModel(std::move(clanInfoModel)),
      _worldAxisModel(std::move(worldAxisModel)),
      _users(std::move(users)),
      _slots(MAX_SLOTS) {
  const auto& rows = Dict()->colossus_slots_info();
  // The vector already has MAX_SLOTS empty rows, and the table fills as many as it has. With 5
  // table rows, indexes 0 to 4 are filled while 5 and 6 stay empty, which the view takes for
  // places that can't be had.
  for (size_t i = 0; i < std::min(MAX_SLOTS, static_cast<size_t>(rows.size())); ++i) {
    _slots[i] = Row<protocol::dic::ColossusSlotsInfoDic>(Dict(), &rows[static_cast<int>(i)]);
  }
}
SquadModel::~SquadModel() = default;

SquadModel::ColossusPartySlot SquadModel::MakeSlot(const PartySlot& slot) const {
  ColossusPartySlot made{.SlotId = slot.slot_id()};
  // Without a doll the defaults remain: user 0, no DollUser, MyDoll false. Free places are
  // recognised by the missing DollUser.
  if (slot.has_doll()) {
    made.UserId = slot.user_id();
    made.Nick = slot.nick();
    made.DollUser = _users->GetData(std::make_shared<protocol::UserInfo>(slot.doll()));
    made.MyDoll = slot.user_id() == User()->UserId();
  }
  return made;
}

SquadModel::PartyData SquadModel::MakeParty(const PartyInfo& party) const {
  PartyData made{.PartyId = party.party_id(),
                 .PartyInfoDic = DictExt::GetPartyInfoDic(Dict(), party.party_id())};
  for (const auto& slot : party.slots()) {
    made.Slots.push_back(MakeSlot(slot));
  }
  return made;
}

void SquadModel::PopulateParties(const PartyInfos& parties) {
  _parties.clear();
  std::ranges::transform(parties, std::back_inserter(_parties),
                         [this](const auto& party) { return MakeParty(party); });
  std::ranges::stable_sort(_parties, {}, &PartyData::PartyId);
}

void SquadModel::ParsePartyChanges(const PartyInfos& changes) {
  for (const auto& change : changes) {
    const auto party = std::ranges::find(_parties, change.party_id(), &PartyData::PartyId);
    if (party == _parties.end()) {
      // A squad not known yet is copied whole and put last, without sorting again. The push may
      // move the vector's storage, so the found iterator must not be used after it.
      _parties.push_back(MakeParty(change));
      continue;
    }
    for (const auto& slot : change.slots()) {
      // A known place is replaced entirely, so one that has become free loses its old nick and
      // doll too.
      const auto known = std::ranges::find(party->Slots, slot.slot_id(), &ColossusPartySlot::SlotId);
      if (known == party->Slots.end()) {
        party->Slots.push_back(MakeSlot(slot));
      } else {
        *known = MakeSlot(slot);
      }
    }
  }
  // Looked up after all changes are in, since one message can free the player's old place and fill
  // his new one in another squad. Without a squad the selection becomes an empty row.
  const PartyData* own = OwnParty();
  _worldAxisModel->SelectedParty = own ? own->PartyInfoDic : WorldAxisModel::Party();
}

// The pointer leads into _parties, so it holds only until the list is next populated or changed.
const SquadModel::PartyData* SquadModel::OwnParty() const {
  const auto own = std::ranges::find_if(_parties, [](const auto& party) {
    return std::ranges::count(party.Slots, true, &ColossusPartySlot::MyDoll) > 0;
  });
  return own == _parties.end() ? nullptr : &*own;
}

Ref<AprDicWrapper> SquadModel::LookOfClass() const {
  const auto& doll = _worldAxisModel->SelectedDoll;
  return doll ? _users->GetData(std::make_shared<protocol::UserInfo>(doll->user_info()))->Apr()
              : Ref<AprDicWrapper>();
}
