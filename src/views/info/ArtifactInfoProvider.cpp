/*
 * Builds the rows of text that describe an item: its properties, spell, skills, spell modifiers
 * and collections. `GetRows` gathers them in display order from small methods, each of which
 * returns no row or an empty list when its subject doesn't apply. Everything rests on two
 * references: `_artikul` is used throughout, while `_artifact` is there only if the provider was
 * made for a particular artifact. The logged user, not the owner, is the one whose level is
 * compared and who is attached to prices.
 */
#include "views/info/ArtifactInfoProvider.h"

#include <fmt/format.h>

#include <algorithm>
#include <limits>

#include "data/cost/ResourceSetExt.h"
#include "data/player/UserData.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/TimeUtils.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/Consts.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"
#include "session/managers/CollectionsManager.h"
#include "session/user/UserManager.h"

using GameLocalization::GetValue;

namespace {

// Localization keys. Most are titles of rows or groups; those ending in `_VALUE` are looked up for
// the text beside a title.
constexpr const char* ARTIFACT_PROPERTIES = "ARTIFACT/PROPERTIES";
constexpr const char* ARTIFACT_SKILLS = "ARTIFACT/SKILLS";
constexpr const char* ARTIFACT_SPELL_MODS = "ARTIFACT/SPELL_MODS";
constexpr const char* ARTIFACT_TYPE = "ARTIFACT/TYPE";
constexpr const char* ARTIFACT_QUALITY = "ARTIFACT/QUALITY";
constexpr const char* ARTIFACT_LEVEL = "ARTIFACT/LEVEL";
constexpr const char* ARTIFACT_MASTERY = "ARTIFACT/MASTERY";
constexpr const char* ARTIFACT_CHARGES = "ARTIFACT/CHARGES";
constexpr const char* ARTIFACT_DURAB = "ARTIFACT/DURAB";
constexpr const char* ARTIFACT_PRICE = "ARTIFACT/PRICE";
constexpr const char* ARTIFACT_LIFETIME = "ARTIFACT/LIFETIME";
constexpr const char* ARTIFACT_LIFE_DURATION = "INVENTORY/LIFE_DURATION";
constexpr const char* ARTIFACT_PRICE_OF_USE = "ARTIFACT/PRICE_OF_USE";
constexpr const char* RESTORE_ITEM_HINT_DESC = "RESTORE_ITEM_HINT_DESC";
constexpr const char* ARTIFACT_SPELL_DESCRIPTION = "ARTIFACT/SPELL/DESCRIPTION";
constexpr const char* ARTIFACT_INDESTRUCTIBLE_VALUE = "ARTIFACT/INDESTRUCTIBLE";
constexpr const char* ARTIFACT_SALE_STATUS = "ARTIFACT/SALE_STATUS";
constexpr const char* ARTIFACT_NOT_SALE_STATUS_VALUE = "ARTIFACT/NOT_SALE_STATUS";
constexpr const char* ARTIFACT_REPAIR_STATUS = "ARTIFACT/REPAIR_STATUS";
constexpr const char* ARTIFACT_NOT_REPAIR_STATUS_VALUE = "ARTIFACT/NOT_REPAIR_STATUS";
constexpr const char* ARTIFACT_PROPS = "ARTIFACT/PROPS";
constexpr const char* ARTIFACT_PROPS_VALUE = "ARTIFACT/PROPS_CLASS";
constexpr const char* ARTIFACT_COLLECTION = "ARTIFACT/COLLECTION";
constexpr const char* ARTIFACT_COLLECTION_ANNOTATION = "ARTIFACT/COLLECTION_ANNOTATION";

Dicts CurrentDicts() { return Game::Instance()->Get<IDictProvider>()->D(); }

Ref<ValueRow> MakeRow(const char* titleKey, std::string value) {
  return Make<ValueRow>(GetValue(titleKey), std::move(value));
}

// Lets the methods below answer with null for "no such row", so that no caller has to test for it.
void AddIfAny(InformationRows& rows, Ref<CommonRow> row) {
  if (row) {
    rows.push_back(std::move(row));
  }
}

/// "8F46E0"; white if it can't be read.
Color ColorOfHex(const std::string& text) { return Color::Parse("#" + text).value_or(WHITE).WithAlpha(1); }

}  // namespace

// Both members refer to the same object here, so the general methods and those that need an
// artifact describe one item.
ArtifactInfoProvider::ArtifactInfoProvider(Ref<UserData> user, Ref<UserData> loggedUser,
                                           Ref<ArtifactData> artifact)
    : AbstractUserInformationProvider(std::move(user), std::move(loggedUser)),
      _artifact(artifact),
      _artikul(artifact) {}
// Leaves `_artifact` empty. Level, price, skills and modifiers are then left out, and the lifetime
// is the full duration instead of a countdown.
ArtifactInfoProvider::ArtifactInfoProvider(Ref<UserData> user, Ref<UserData> loggedUser,
                                           Ref<ArtikulData> artikul)
    : AbstractUserInformationProvider(std::move(user), std::move(loggedUser)), _artikul(std::move(artikul)) {}
ArtifactInfoProvider::~ArtifactInfoProvider() = default;

InformationRows ArtifactInfoProvider::GetRows() const {
  // The three lists are joined before `AddGroup`, so they stand under one common title.
  InformationRows properties = GetArtikulProps();
  Add(properties, GetArtifactProps());
  Add(properties, GetSpellProps());

  InformationRows rows;
  AddGroup(rows, GetValue(ARTIFACT_PROPERTIES), properties);
  AddGroup(rows, GetValue(ARTIFACT_SPELL_DESCRIPTION), GetSpellDescription());
  AddGroup(rows, GetValue(ARTIFACT_SKILLS), GetUserSkills());
  AddGroup(rows, GetValue(ARTIFACT_SPELL_MODS), GetSpellMods());
  HandleCollectionRow(rows);
  return rows;
}

// The title and the row are added by hand, and only when there is a collection, so no title is
// left standing alone.
void ArtifactInfoProvider::HandleCollectionRow(InformationRows& rows) const {
  if (const auto row = GetCollectionRow()) {
    rows.push_back(Make<CommonRow>(GetValue(ARTIFACT_COLLECTION)));
    rows.push_back(row);
  }
}

Ref<CommonRow> ArtifactInfoProvider::GetCollectionRow() const {
  const auto manager = Game::Instance()->Get<CollectionsManager>();
  // Without a manager the list stays empty, which leads to the same result as an item that belongs
  // to no collection.
  auto collections = manager ? manager->MaterialsStorage()->GetArtikulCollections(_artikul->ArtikulId())
                             : CollectionRow::Ranks();
  if (collections.empty()) {
    return nullptr;
  }
  auto row = Make<CollectionRow>(std::move(collections), LoggedUser());
  row->Title = GetValue(ARTIFACT_COLLECTION_ANNOTATION);
  return row;
}

InformationRows ArtifactInfoProvider::GetArtikulProps() const {
  InformationRows rows = {MakeRow(ARTIFACT_TYPE, ArtikulTypeDicExt::GetTitle(*_artikul->ArtikulTypeDic()))};
  // Quality is optional. Its row takes its text colour from the dictionary entry.
  if (const auto quality = _artikul->ArtikulQuality()) {
    const auto row = MakeRow(ARTIFACT_QUALITY, ItemQualityDicExt::GetTitle(*quality));
    row->ValueColor = ColorOfHex(quality->text_color());
    rows.push_back(row);
  }
  if (_artikul->IsDollItem()) {
    rows.push_back(MakeRow(ARTIFACT_PROPS, GetValue(ARTIFACT_PROPS_VALUE)));
  }
  return rows;
}

InformationRows ArtifactInfoProvider::GetArtifactProps() const {
  InformationRows rows;
  AddIfAny(rows, GetArtifactLevelRow());
  AddIfAny(rows, GetArtifactDurabilityRow());
  AddIfAny(rows, GetArtifactPriceRow());
  AddIfAny(rows, GetArtifactSellableRow());
  AddIfAny(rows, GetArtifactRepairableRow());
  if (const auto hint = GetArtifactLifetimeDescriptionRow()) {
    // Adds an entry without a row ahead of the hint, so whoever walks through the list must be
    // ready for an empty reference.
    rows.emplace_back();
    rows.push_back(hint);
  }
  AddIfAny(rows, GetArtifactLifetimeRow());
  return rows;
}

Ref<CommonRow> ArtifactInfoProvider::GetArtifactLevelRow() const {
  if (!_artifact) {
    return nullptr;
  }
  // A negative minimum is raised to 0 before the cast; as an unsigned number it would become huge
  // and no level would suffice.
  const auto needed = static_cast<uint32_t>(std::max(_artifact->MinLevel(), 0));
  const bool isScheme = _artifact->TypeId() == protocol::consts::ARTIKUL_CRAFT_SCHEME;
  // Without a logged user the level counts as 0, so only items that need level 0 are marked as
  // valid.
  uint32_t level = LoggedUser() ? LoggedUser()->Level() : 0;
  // A craft scheme is measured by the level of the player's profession instead, with 0 if there is
  // none, and gets the mastery title.
  if (isScheme) {
    const auto profession = Game::Instance()->Get<UserManager>()->Model()->Profession;
    level = profession ? profession->level() : 0;
  }
  auto row = MakeRow(isScheme ? ARTIFACT_MASTERY : ARTIFACT_LEVEL, std::to_string(needed));
  row->IsValid = needed <= level;
  return row;
}

Ref<CommonRow> ArtifactInfoProvider::GetArtifactDurabilityRow() const {
  // Has to come first: an eternal item gets a fixed text, whatever its numbers are.
  if (_artikul->IsEternal()) {
    auto row = MakeRow(ARTIFACT_DURAB, GetValue(ARTIFACT_INDESTRUCTIBLE_VALUE));
    row->ValueColor = GREEN_COLOR;
    return row;
  }
  // A stack keeps its size in its durability.
  const bool isStack = _artikul->IsStackable();
  // A stack of 7 with a limit of 20 reads "7/20" under the charges title; other items show their
  // durability against its maximum. A limit of 0 gives no row, as there is nothing to compare
  // with.
  const int32_t limit = isStack ? _artikul->StackLimit() : _artikul->MaxDurability();
  if (limit == 0) {
    return nullptr;
  }
  const int32_t current = _artikul->CurrentDurability();
  auto row = MakeRow(isStack ? ARTIFACT_CHARGES : ARTIFACT_DURAB, fmt::format("{}/{}", current, limit));
  // Red only below the minimum; a value equal to it is still green.
  row->ValueColor = current < _artikul->MinDurability() ? RED_COLOR : GREEN_COLOR;
  return row;
}

Ref<CommonRow> ArtifactInfoProvider::GetArtifactPriceRow() const {
  if (!_artifact) {
    return nullptr;
  }
  // Held in a shared pointer because the row keeps the price after this method has returned.
  auto price = std::make_shared<const protocol::ResourceSet>(_artifact->Price());
  if (ResourceSetExt::IsZero(*price)) {
    return nullptr;
  }
  // The text is empty, since the amount goes into `Price`.
  auto row = MakeRow(ARTIFACT_PRICE, "");
  row->Price = std::move(price);
  row->User = LoggedUser();
  return row;
}

// Only the exception is mentioned: an item that can be sold gets no row.
// `GetArtifactRepairableRow` follows the same rule.
Ref<CommonRow> ArtifactInfoProvider::GetArtifactSellableRow() const {
  return _artikul->IsSellable() ? nullptr
                                : MakeRow(ARTIFACT_SALE_STATUS, GetValue(ARTIFACT_NOT_SALE_STATUS_VALUE));
}

Ref<CommonRow> ArtifactInfoProvider::GetArtifactRepairableRow() const {
  return _artikul->IsRepairable()
             ? nullptr
             : MakeRow(ARTIFACT_REPAIR_STATUS, GetValue(ARTIFACT_NOT_REPAIR_STATUS_VALUE));
}

Ref<CommonRow> ArtifactInfoProvider::GetArtifactLifetimeDescriptionRow() const {
  // The hint needs a particular artifact that can be restored now; a mere artikul never shows it.
  if (!_artifact || !_artifact->IsRestorable()) {
    return nullptr;
  }
  return Make<DescriptionRow>(GetValue(RESTORE_ITEM_HINT_DESC), RED_COLOR);
}

Ref<CommonRow> ArtifactInfoProvider::GetArtifactLifetimeRow() const {
  if (!_artikul->IsTemp()) {
    return nullptr;
  }
  // No countdown exists without an artifact, so the whole duration is written as plain text.
  if (!_artifact) {
    return MakeRow(ARTIFACT_LIFE_DURATION, TimeUtils::Format(static_cast<double>(_artikul->LifeDuration())));
  }
  const auto& time = _artifact->LifeDurationTime();
  // A temporary artifact may have no time set, and then gets no row.
  if (!time) {
    return nullptr;
  }
  const float left = time->Backtime();
  const float critical =
      TimeUtils::MsToSec(DictExt::GetLongParameter(CurrentDicts(), "temp_item_critical_ttl"));
  // The last argument depends on the state. A restorable item passes its own remaining time.
  // Otherwise, with time left, it is the dictionary's limit, turned from milliseconds into
  // seconds, so 60000 becomes 60. At zero or below it is the largest float.
  return Make<BackTimeRow>(GetValue(ARTIFACT_LIFETIME), time,
                           _artifact->IsRestorable() ? left
                           : left > 0                ? critical
                                                     : std::numeric_limits<float>::max());
}

InformationRows ArtifactInfoProvider::GetSpellProps() const {
  const auto& spell = _artikul->Spell();
  if (!spell) {
    return {};
  }
  auto price = std::make_shared<const protocol::ResourceSet>(spell->PriceOfUse());
  const int64_t mana = spell->ManaPriceOfUse();
  const bool isFree = ResourceSetExt::IsZero(*price);
  // A spell that costs neither resources nor mana gets no row at all.
  if (isFree && mana <= 0) {
    return {};
  }
  auto row = MakeRow(ARTIFACT_PRICE_OF_USE, "");
  // For a spell that costs only mana, `Price` stays null and `ManaPrice` alone carries the cost.
  row->Price = isFree ? nullptr : std::move(price);
  row->ManaPrice = mana;
  row->User = LoggedUser();
  return {row};
}

InformationRows ArtifactInfoProvider::GetSpellDescription() const {
  // Tests for the spell first, so an item without one yields an empty list and not a row with an
  // empty description.
  return _artikul->Spell() ? InformationRows{Make<DescriptionRow>(_artikul->SpellDescription())}
                           : InformationRows();
}

InformationRows ArtifactInfoProvider::GetUserSkills() const {
  InformationRows rows;
  if (!_artifact) {
    return rows;
  }
  const Dicts dicts = CurrentDicts();
  for (const auto& [id, skill] : _artifact->UserSkills) {
    // Skills that add nothing are passed over before the lookup, so they can't cause a warning
    // either.
    if (skill.IsZero()) {
      continue;
    }
    const auto dic = DictExt::GetUserSkillDic(dicts, id);
    // An id missing from the dictionary is logged and skipped; the other skills are still shown.
    if (!dic) {
      DictExt::LogGetWarning(id, "UserSkills");
      continue;
    }
    auto row = Make<ValueRow>(UserSkillDicExt::GetTitle(*dic), skill.ToFormattedString());
    row->IconAssetId = UserSkillDicExt::GetIconAssetId(*dic);
    row->ValueColor = UserSkillValuesColor;
    rows.push_back(std::move(row));
  }
  return rows;
}

InformationRows ArtifactInfoProvider::GetSpellMods() const {
  InformationRows rows;
  if (!_artifact) {
    return rows;
  }
  const Dicts dicts = CurrentDicts();
  // Makes one row for each modifier whose spell is known, in the order the artifact lists them. An
  // unknown spell is logged, and the loop goes on.
  for (const ModifierData& modifier : _artifact->SpellsModifierData()) {
    if (auto spell = DictExt::GetSpell(dicts, modifier.SpellId())) {
      rows.push_back(ModifierRow::Create(modifier, std::move(spell)));
    } else {
      DictExt::LogGetWarning(modifier.SpellId(), "Spells");
    }
  }
  return rows;
}

// `GetRows` leaves these rows out, so they have to be asked for separately.
InformationRows ArtifactInfoProvider::GetUserSkillsMods() const {
  InformationRows rows;
  if (!_artifact) {
    return rows;
  }
  const Dicts dicts = CurrentDicts();
  for (const ModifierData& modifier : _artifact->CommonModifierData()) {
    for (const auto& [index, skill] : modifier.UserSkills) {
      // Keeps only positive bonuses given in percent. The test looks at `Bonus()`, while the text
      // below is made from `Value`.
      if (skill.Bonus().amount <= 0 || !skill.IsProcent()) {
        continue;
      }
      // The keys of `UserSkills` in a modifier are one lower than the dictionary ids, so key 0
      // looks up skill 1. In `GetUserSkills` the key is the id itself. A skill that isn't found is
      // left out without a warning.
      if (const auto dic = DictExt::GetUserSkillDic(dicts, index + 1)) {
        auto row =
            Make<ValueRow>(UserSkillDicExt::GetTitle(*dic), Skill::FormatUserSkillValue(skill.Value, false));
        row->ValueColor = GREEN_COLOR;
        rows.push_back(std::move(row));
      }
    }
  }
  return rows;
}
