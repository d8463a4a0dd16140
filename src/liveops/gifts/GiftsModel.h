#pragma once

#include <vector>

#include "data/tables/IDictProvider.h"
#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"

class IGame;
namespace protocol::dic {
class SocialGiftDic;
}

namespace gifts {

using GiftRow = Row<protocol::dic::SocialGiftDic>;

/// What can be given to other players, and who has got something today. The player is the one who gives.
class GiftsModel final : public AbstractModel {
 public:
  GiftsModel(Ref<IGame> game, Ref<UserData> user);
  ~GiftsModel() override;

  const Ref<IGame>& Game() const { return _game; }
  /// In their order.
  const std::vector<GiftRow>& Gifts() const { return _gifts; }

  /// Their ids. Nobody until the server has told them.
  const std::vector<uint64_t>& UsersGifted() const { return _usersGifted; }
  void SetUsersGifted(std::vector<uint64_t> usersList) { _usersGifted = std::move(usersList); }
  bool IsGifted(const UserData& user) const;
  void AddUserGifted(const UserData& user);

  int32_t MaxSendGifts() const;
  /// May be below 0.
  int32_t GiftsLeft() const { return MaxSendGifts() - static_cast<int32_t>(_usersGifted.size()); }

  /// Who gets the next gift, or has got the last one; may be none.
  Ref<UserData> TargetUser;

 private:
  const Ref<IGame> _game;
  const std::vector<GiftRow> _gifts;
  std::vector<uint64_t> _usersGifted;
};

class GiftsEvents final : public AbstractMVCEvents {
 public:
  /// It is known who has got something today.
  Event<> GiftsStatusRequestedEvent;
  Event<> GiftSentEvent;
  /// One wasn't taken, and the player has been told why.
  Event<> GiftRefusedEvent;
};

}  // namespace gifts
