/*
 * Builds the rows that tooltips and information boxes show. Each constructor hands CommonRow a
 * fixed type, by which a view picks its template, and moves its arguments into the members.
 * Constructors and destructors stand here because the header only forward-declares many of the
 * types they handle.
 */
#include "data/info/InformationRows.h"

#include "data/items/ArtikulData.h"
#include "data/player/UserData.h"
#include "data/rows/DicContestsExt.h"
#include "data/rows/DicItemsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/time/BackTime.h"
#include "protocol/Common.pb.h"
#include "protocol/DicContests.pb.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"

ValueRow::ValueRow(std::string title, std::string value)
    : CommonRow(std::move(title), InformationRowTypes::VALUE_ROW), Value(std::move(value)) {}
ValueRow::~ValueRow() = default;

BackTimeRow::BackTimeRow(std::string title, Ref<::BackTime> backTime, float minThreshold)
    : CommonRow(std::move(title), InformationRowTypes::BACKTIME_ROW),
      BackTime(std::move(backTime)),
      MinThreshold(minThreshold) {}
BackTimeRow::~BackTimeRow() = default;

ModifierRow::ModifierRow(std::string title, ModifierData mod)
    : CommonRow(std::move(title), InformationRowTypes::MODIFIER), Modifier(std::move(mod)) {}
ModifierRow::~ModifierRow() = default;

Ref<ModifierRow> ModifierRow::Create(ModifierData mod, Row<protocol::dic::SpellDic> spellDic,
                                     Ref<ArtikulData> artikul, Row<protocol::dic::MedalDic> medalDic,
                                     Row<protocol::dic::ClanLeagueDic> clanLeagueDic) {
  // The first source that is set names the row, in the order medal, item, spell, clan league: with
  // both a medal and a spell, the medal's title wins. Without a source the title is empty. This
  // has to come before the moves below, which empty the parameters.
  const std::string title = medalDic        ? MedalDicExt::GetTitle(*medalDic)
                            : artikul       ? artikul->Title()
                            : spellDic      ? SpellDicExt::GetTitle(*spellDic)
                            : clanLeagueDic ? ClanLeagueDicExt::GetTitle(*clanLeagueDic)
                                            : std::string();
  auto row = Make<ModifierRow>(title, std::move(mod));
  // All given sources are kept, not just the one that gave the title.
  row->SpellDic = std::move(spellDic);
  row->Artikul = std::move(artikul);
  row->MedalDic = std::move(medalDic);
  row->ClanLeagueDic = std::move(clanLeagueDic);
  return row;
}

CollectionRow::CollectionRow(Ranks collectionsWithRank, Ref<UserData> user)
    : CommonRow({}, InformationRowTypes::COLLECTION_ROW),
      CollectionsWithRank(std::move(collectionsWithRank)),
      User(std::move(user)) {}
CollectionRow::~CollectionRow() = default;
