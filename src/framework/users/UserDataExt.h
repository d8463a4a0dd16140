#pragma once

#include <cstdint>
#include <span>

namespace protocol {
class UserInfo;
namespace dic {
class AprDic;
class IsleInfoDic;
class MedalDic;
}  // namespace dic
}  // namespace protocol

/// Rows of the static data about players, by their keys; null if there is no such row. The game data
/// implements it.
class IUserRows {
 public:
  virtual const protocol::dic::AprDic* FindApr(uint32_t aprId) const = 0;
  virtual const protocol::dic::MedalDic* FindMedal(uint32_t medalId) const = 0;
  virtual const protocol::dic::IsleInfoDic* FindIsle(uint32_t isleId) const = 0;
  /// The isle that was made for this player.
  virtual const protocol::dic::IsleInfoDic* FindIsleOfUser(uint64_t userId) const = 0;
  /// The parameter "individual_medals_category_id"; 0 if it is missing.
  virtual double IndividualMedalsCategoryId() const = 0;

 protected:
  ~IUserRows() = default;
};

/// Legendary players, whose skills stay hidden from others. `medalIds` are the player's medals in their
/// order.
namespace UserDataExt {

/// By appearance, medal or isle.
bool IsLegendaryUser(const protocol::UserInfo& user, std::span<const uint32_t> medalIds,
                     const IUserRows& rows);
/// The isle that hides the player's skills: the player's own, the present one, or one that a medal brought.
const protocol::dic::IsleInfoDic* TryGetIsleForHideUserContent(const protocol::UserInfo& user,
                                                               std::span<const uint32_t> medalIds,
                                                               const IUserRows& rows);
/// The first medal that was made for a single player and brings an appearance of its own.
const protocol::dic::MedalDic* TryGetIndividualMedal(std::span<const uint32_t> medalIds,
                                                     const IUserRows& rows);

}  // namespace UserDataExt
