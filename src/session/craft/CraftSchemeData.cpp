/*
 * Joins the player's record of a recipe with its static data. `CraftSchemeInfo` looks up the row,
 * the requirement and the product once, when it is made, and several `CraftSchemeData` may share
 * it. For an unknown recipe the constructor stops early and leaves the rest at its defaults.
 */
#include "session/craft/CraftSchemeData.h"

#include "data/items/ArtikulData.h"
#include "data/rows/DicItemsExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/CultureInfo.h"
#include "protocol/DicItems.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModCraft.pb.h"

CraftSchemeData::CraftSchemeInfo::CraftSchemeInfo(const IDictProvider& provider, uint32_t schemeId)
    : Dic(DictExt::GetCraftSchemeDic(provider.D(), schemeId)) {
  if (!Dic) {
    return;
  }
  Requirements = DictExt::GetRequirementDic(provider.D(), Dic->requirement_id());
  // Only the first reward is read, as item id and then number: parameters 1204 and 5 make five of
  // item 1204, while 1204 alone leaves `Quantity` at 0.
  if (Dic->rewards_size() > 0 && Dic->rewards(0).params_size() > 0) {
    const auto& params = Dic->rewards(0).params();
    Artikul = ArtikulData::Create(static_cast<uint32_t>(params[0]), provider);
    Quantity = params.size() > 1 ? static_cast<uint32_t>(params[1]) : 0;
  }
}
CraftSchemeData::CraftSchemeInfo::~CraftSchemeInfo() = default;

CraftSchemeData::CraftSchemeData(Shared<const protocol::craft::UserScheme> scheme, Ref<CraftSchemeInfo> info)
    : Scheme(std::move(scheme)), Info(std::move(info)) {}
CraftSchemeData::~CraftSchemeData() = default;

uint32_t CraftSchemeData::SchemeId() const { return Scheme->scheme_id(); }

std::string CraftSchemeData::TitleToLower() const {
  // Needs a known recipe, since an empty `Dic` can't be dereferenced.
  return CultureInfo::Current().ToLower(CraftSchemeDicExt::GetTitle(*Info->Dic));
}
