/*
 * Fills the tooltip about a player: header, rating table and clan row. HandleDataChanged stops
 * when there is no user; otherwise it fills the header and then calls ShowRatings and ShowClan,
 * which read the same Data() and rely on that test. Rating rows are made from a template, for
 * kinds that the static data marks as shown and the user has a value for.
 */
#include "views/tooltips/UserToolTipView.h"

#include "data/clans/ClanData.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/DicIslesExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/Collections.h"
#include "framework/Debug.h"
#include "framework/locale/GameLocalization.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicIsles.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModRating.pb.h"
#include "session/user/UserManager.h"

COMPONENT(UserToolTipView);

using world::ClanData;

namespace {

Dicts Tables() { return Game::Instance()->Get<IDictProvider>()->D(); }

std::string IconOf(const protocol::ClanShortInfo& clan) {
  const uint32_t cult = clan.clan_cult_id();
  // A fraction's icon depends only on which of the two hands its cult belongs to; other clans take
  // the icon of the cult itself. Either way a missing row gives an empty id.
  if (ClanData::GetIsFraction(clan.clan_flags())) {
    const auto row = DictExt::GetClanCult(Tables(), ClanData::IsPartOfLeftHandClan(cult)
                                                        ? protocol::consts::CLAN_LEFT_HAND
                                                        : protocol::consts::CLAN_RIGHT_HAND);
    return row ? ClanCultDicExt::GetIcon64AssetId(*row) : "";
  }
  const auto row = DictExt::GetCult(Tables(), cult);
  return row ? CultDicExt::GetIcon64AssetId(*row) : "";
}

}  // namespace

void UserToolTipView::HandleDataChanged() {
  const auto& user = Data();
  if (!user) {
    return;
  }
  const auto manager = Game::Instance()->Get<UserManager>();
  const bool isMe = manager && user == manager->User();
  _nick->SetText(EscapeMarkup(user->Nick()));
  _apr->SetData(user->Apr());
  _cult->SetCultDic(user->CultDic());
  _levelView->SetValue(user->Level());
  // isMe is true only when there is a manager, so the call can't meet a null one. Anyone else gets
  // a progress of 0.
  _levelView->SetExperienceProgress(isMe ? manager->Model()->ExperienceProgress() : 0);
  _rankView->SetRank(user->RankId());
  _headerBackground->Show(static_cast<int32_t>(ValueAt(user->UserInfo()->rating_places(), 0)), isMe);
  ShowRatings();
  ShowClan();
}

void UserToolTipView::ShowRatings() {
  _ratingTableTitle->SetText(GameLocalization::GetValue("TOOL_TIP/USER/DEFAULT_RATING_PERIOD_DESCRIPTION"));
  const Dicts dicts = Tables();
  const auto& ratings = Data()->UserInfo()->common_ratings();
  int32_t index = 0;
  // Walks the numbers of the enum with both ends included. A number that has no row in the tables
  // is passed over, just like a hidden kind.
  for (int type = protocol::rating::USER_WINS; type <= protocol::rating::COLOSSUS_HEROES; ++type) {
    const auto kind = DictExt::GetUserRatingKindDic(dicts, static_cast<uint32_t>(type));
    if (!kind || !kind->show()) {
      continue;
    }
    // A kind stands where its number says, whatever isn't shown before it.
    const int place = type - 1;
    // With 5 ratings, type 5 reads index 4, while type 6 is logged and skipped; the rows already
    // made stay.
    if (place >= ratings.size()) {
      Debug::LogError("Rating {0} wasn't foound for user {1}", place, Data()->Nick());
      continue;
    }
    const auto row = _ratingRowTemplate.Make(_ratingRowsContainer.Get());
    // Counts the rows made and not the types, so hidden kinds leave no gap in the numbering.
    row->SetIndex(index++);
    row->SetTitle(UserRatingKindDicExt::GetTitle(*kind));
    row->SetIconAssetId(UserRatingKindDicExt::GetIcon32AssetId(*kind));
    row->SetValue(static_cast<int64_t>(ratings[place]));
  }
}

void UserToolTipView::ShowClan() {
  const auto& info = *Data()->UserInfo();
  // Set both ways, so a row hidden for one player comes back for the next who has a clan.
  _clanRow->SetActive(info.has_clan_info());
  if (info.has_clan_info()) {
    _clanName->SetText(EscapeMarkup(info.clan_info().clan_name()));
    _clanIcon->SetAssetId(IconOf(info.clan_info()));
  }
}
