/*
 * Joins a spell's record with the static data of its current and next level. The constructor
 * resolves the next level and starts both countdowns from the record; the level itself is read
 * from the record at each call, so it follows changes made there. Prices of use come from the next
 * level's skills, while the price of learning comes from that level's requirement times a
 * coefficient.
 */
#include "session/school/SchoolSpellData.h"

#include <cmath>

#include "data/cost/ResourceSetExt.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/Game.h"
#include "framework/cost/MoneyUtils.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/requirements/RequirementsManager.h"

using namespace protocol::consts;

namespace {

// Rounding up keeps 0.2 s at 1, so IsLearning stays true until the countdown has really reached 0.
uint32_t SecondsLeft(const BackTime& time) { return static_cast<uint32_t>(std::ceil(time.Backtime())); }

}  // namespace

namespace school {

// The base class reads the record before it is moved into the member, and the countdowns read it
// from the member afterwards. The member must therefore stay declared before the countdowns. The
// record must not be null.
SchoolSpellData::SchoolSpellData(Shared<protocol::ShortSpellInfo> shortSpellInfo, const Dicts& dicts,
                                 Ref<IBalanceSource> balance)
    : SpellData(dicts, shortSpellInfo->i_spell_id(), shortSpellInfo->i_level()),
      _dicts(dicts),
      _shortSpellInfo(std::move(shortSpellInfo)),
      _backTime(Make<::BackTime>(TimeUtils::MsToSec(_shortSpellInfo->i_learn_backtimer()))),
      _actionBackTime(Make<::BackTime>(TimeUtils::MsToSec(_shortSpellInfo->i_action_backtimer()))) {
  Balance = std::move(balance);
  // The current level names its successor, which may belong to another spell. Without a row for
  // the current level, the same spell one level up is tried: level 0 leads to level 1.
  SpellNextLevelDic =
      SpellLevelDic
          ? DictExt::GetSpellLevelDic(dicts, SpellLevelDic->next_spell_id(), SpellLevelDic->next_level())
          : DictExt::GetSpellLevelDic(dicts, _shortSpellInfo->i_spell_id(), _shortSpellInfo->i_level() + 1);
  if (SpellNextLevelDic) {
    // The effects are still this spell's, even if its next level is another spell.
    const SpellData next(dicts, SpellDic, SpellNextLevelDic);
    SpellSkillsNext = next.SpellSkills;
    EffectsNextLevel = next.Effects;
  }
}

SchoolSpellData::~SchoolSpellData() = default;

uint32_t SchoolSpellData::Level() const { return _shortSpellInfo->i_level(); }

std::string SchoolSpellData::IconAssetId() const {
  return SpellDic ? SpellDicExt::GetIconAssetId(*SpellDic) : "";
}

uint32_t SchoolSpellData::BackTime() const { return SecondsLeft(*_backTime); }

// Only the countdown changes; the time in the record stays as it was.
void SchoolSpellData::SetBackTime(uint32_t milliseconds) {
  _backTime->SetBacktime(TimeUtils::MsToSec(milliseconds));
}

uint32_t SchoolSpellData::ActionBacktime() const { return SecondsLeft(*_actionBackTime); }

void SchoolSpellData::SetActionBacktime(uint32_t milliseconds) {
  _actionBackTime->SetBacktime(TimeUtils::MsToSec(milliseconds));
}

protocol::ResourceSet SchoolSpellData::PriceOfUseNext() const {
  std::map<int32_t, int64_t> skills;
  // Protobuf's ARRAYSIZE is the highest enum value plus one, so the loop reaches every skill id,
  // passing through any gaps in the numbering.
  for (int32_t id = 0; id < SpellSkillsConsts_ARRAYSIZE; ++id) {
    skills[id] = SpellSkillsNext.ValueOf(id);
  }
  return MoneyUtils::ExtractSpellCost(skills);
}

int64_t SchoolSpellData::ManaPriceOfUseNext() const { return SpellSkillsNext.ValueOf(SKILL_MANA_PRICE); }

double SchoolSpellData::PriceCoef() const {
  return DictExt::GetDoubleParameter(_dicts, "user_spells_learn_price_coef");
}

protocol::ResourceSet SchoolSpellData::LearnPrice() const {
  // At the highest level there is no requirement to look up, and the price stays empty.
  const auto requirement = SpellNextLevelDic
                               ? Game::Instance()->Get<RequirementsManager>()->GetRequirementDic(
                                     SpellNextLevelDic->requirement_id())
                               : Row<protocol::dic::RequirementDic>();
  protocol::ResourceSet price;
  if (requirement) {
    // A level that is being learnt was begun on these terms. The record has none if it was begun just now.
    const double begun = Level() != 0 && IsLearning() ? _shortSpellInfo->i_learn_price_coeff() : 0;
    price = requirement->price();
    // At level 3, a running study with a recorded 0.5 keeps 0.5 even if PriceCoef() now gives 0.8.
    // At level 0 the current coefficient is used even during learning. PriceCoef() is virtual, so
    // a derived class can change it here.
    ResourceSetExt::Multiply(price, begun != 0 ? begun : PriceCoef());
    // Fractions are cut after multiplying: 151 at 0.5 gives 75.5 and costs 75.
    ResourceSetExt::Floor(price);
  }
  return price;
}

}  // namespace school
