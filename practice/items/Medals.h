#pragma once

#include <map>
#include <vector>

#include "practice/server/GameServer.h"
#include "protocol/ModMain.pb.h"

namespace practice {

/// The medals that somebody has. All but what he buys is told by itself, and so are his new numbers.
class Medals {
 public:
  explicit Medals(GameServer& server);

  bool Has(uint32_t medal) const { return _ends.contains(medal); }
  /// Whether he has the one before it, if there is one.
  bool HasPrevious(uint32_t medal) const;
  /// Milliseconds until he loses it; 0 if he keeps it.
  uint64_t Left(uint32_t medal) const { return _ends.at(medal).Left(); }

  /// The look that a medal brings him; 0 if it brings none that suits him.
  uint32_t LookOf(uint32_t medal) const;

  void Give(uint32_t medal);
  /// The answer to the purchase tells it.
  void GiveBought(uint32_t medal);
  /// With its look: he wears another one of his again.
  void Take(uint32_t medal);
  /// Those that his counters have brought him.
  void Earn();

  void Keep(Fields& fields);

  void Tell(google::protobuf::RepeatedPtrField<protocol::main::MedalInfo>& medals);
  /// What they add to his 18 numbers.
  protocol::main::UserSkillsModifier Numbers() const;

 private:
  void TakeOffLook(uint32_t medal);
  void TellNumbers();

  GameServer& _server;
  const uint64_t _owner;
  std::map<uint32_t, Timer> _ends;
};

/// The ranks that anybody has reached in his collections.
std::map<uint32_t, uint32_t> CollectionsOf(GameServer& server, uint64_t id);
/// What somebody else wears: the medals of his look, his collections and his fights, which come with his
/// level.
std::vector<uint32_t> MedalsOfOther(GameServer& server, uint64_t id);

}  // namespace practice
