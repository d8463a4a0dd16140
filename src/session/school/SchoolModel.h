#pragma once

#include <map>

#include "data/tables/IDictProvider.h"
#include "framework/AbstractMVCEvents.h"
#include "framework/OwnedModel.h"
#include "session/school/SchoolSpellData.h"

class DiscountsManager;

/// A mage school: the player's own, or that of whose isle he visits. He pays for all of its spells.
class SchoolModel final : public OwnedModel {
 public:
  SchoolModel(Ref<UserData> user, Ref<UserData> loggedUser);
  ~SchoolModel() override;
  void Dispose() override;

  const Dicts& Dict() const { return _dictProvider->D(); }
  /// What share of the price comes back when a spell is given up.
  double LearnCancelRecoilCoeff() const;

  /// Only for the own school.
  Ref<DiscountsManager> DiscountHandler;
  /// Which requests are under way, as bits.
  enum RequestFlag { UNKNOWN = 0, LEARN_SPELL = 1 };
  int RequestFlags = UNKNOWN;
  /// As the last answer has told them.
  std::vector<protocol::SpellModifierInfo> Modifiers;
  /// A spell whose next level is another one stands there twice.
  std::map<uint32_t, Ref<SchoolSpellData>> Spells;
  /// Their ids as the school has told them, each spell once.
  std::vector<uint32_t> Order;

 private:
  Ref<IDictProvider> _dictProvider;
};

/// All but the last tell a spell's id.
class SchoolEvents final : public AbstractMVCEvents {
 public:
  Event<uint32_t> LearnSpellAccelerated;
  Event<uint32_t> LearnSpellCanceled;
  Event<uint32_t> LearnSpellStarted;
  Event<uint32_t> SpellUpdated;
  Event<uint32_t> SpellStateChanged;
  Event<> SchoolLoadedEvent;
};
