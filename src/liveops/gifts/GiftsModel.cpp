/*
 * Holds the enabled gifts, read once from the tables when the model is made, and the ids of users
 * already gifted, which are counted against the daily limit.
 */
#include "liveops/gifts/GiftsModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "framework/app/IGame.h"
#include "protocol/Dic.pb.h"
#include "protocol/DicPlayer.pb.h"

namespace gifts {

namespace {

std::vector<GiftRow> EnabledGifts(const Dicts& dicts) {
  std::vector<GiftRow> gifts;
  for (const auto& row : dicts->social_gifts()) {
    if (row.enabled()) {
      gifts.push_back(PartOf(dicts, row));
    }
  }
  // Stable, so rows with equal sort_order keep their table order: 20, 10, 10 becomes the two tens
  // as they stood, then 20.
  std::ranges::stable_sort(gifts, {}, [](const auto& gift) { return gift->sort_order(); });
  return gifts;
}

}  // namespace

// _gifts is read through _game, as the argument has been moved from by then; _game must stay
// declared before _gifts.
GiftsModel::GiftsModel(Ref<IGame> game, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      _game(std::move(game)),
      _gifts(EnabledGifts(_game->Get<IDictProvider>()->D())) {}
GiftsModel::~GiftsModel() = default;

bool GiftsModel::IsGifted(const UserData& user) const {
  return std::ranges::find(_usersGifted, user.UserId()) != _usersGifted.end();
}
void GiftsModel::AddUserGifted(const UserData& user) { _usersGifted.push_back(user.UserId()); }

int32_t GiftsModel::MaxSendGifts() const {
  return DictExt::GetIntParameter(_game->Get<IDictProvider>()->D(), "max_gifts_send_per_day");
}

}  // namespace gifts
