#pragma once

#include <variant>
#include <vector>

#include "data/medals/MedalData.h"

class ArtikulData;
namespace protocol::dic {
class CollectionRanksInfoDic;
}

/// Some of a kind of item.
struct ArtikulMaterial {
  Ref<ArtikulData> Artikul;
  /// How many the player has.
  uint32_t Have = 0;
  uint32_t Required = 0;
  bool IsOnMarket = false;

  bool IsValid() const { return Have >= Required; }
};

struct MedalMaterial {
  Ref<MedalDicWrapper> Medal;
  /// The player's; none if the medal is newer than his game.
  Ref<::MedalData> MedalData;

  /// It costs something, and is the rank to buy next.
  bool BuyableMedal() const;
};

/// A medal that brings a look is shown as that look.
struct AprMaterial {
  Ref<AprDicWrapper> Apr;
  /// The frame around it, if another collection brings it.
  Row<protocol::dic::CollectionRanksInfoDic> CollectionRankInfoDic;
  Row<protocol::dic::MedalDic> Medal;
  bool Achieved = false;
};

/// What a rank of a collection takes from the player.
using CollectionMaterial = std::variant<ArtikulMaterial, MedalMaterial, AprMaterial>;
using CollectionMaterials = std::vector<CollectionMaterial>;
