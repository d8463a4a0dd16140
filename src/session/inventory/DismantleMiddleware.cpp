/*
 * Finds the text for a dismantled item in the static data and shows it in one of three ways.
 * Without a toast theme the item's type decides between the recipe dialog and a short message.
 * With a theme it is a toast, for recipes as well.
 */
#include "session/inventory/DismantleMiddleware.h"

#include "data/items/ArtifactData.h"
#include "data/rows/DicInterfaceExt.h"
#include "data/tables/DictExt.h"
#include "framework/app/IApp.h"
#include "framework/Collections.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/PlayerNotices.h"
#include "protocol/DicInterface.pb.h"
#include "protocol/DicItems.pb.h"
#include "session/managers/GameFeatureRouterManager.h"
#include "session/ThingToasts.h"
#include "ui/canvas/ConfirmationMessage.h"

using GameLocalization::GetValue;

DismantleMiddleware::DismantleMiddleware(Ref<IDictProvider> dictionaries,
                                         Ref<GameFeatureRouterManager> router, uint32_t recipeType)
    : _dictionaries(std::move(dictionaries)), _router(std::move(router)), _recipeType(recipeType) {}
DismantleMiddleware::~DismantleMiddleware() = default;

std::string DismantleMiddleware::GetText(const ArtifactData& artifact) const {
  const Dicts& dicts = _dictionaries->D();
  const auto action = protocol::dic::ArtikulMenuActionDic::DISMANTLE_ACTION;
  // The text for the item's type goes before the general one of the action. A row with an empty
  // text counts as none, so the general text still gets its chance; without that row, too, the
  // result is empty.
  if (const auto row = DictExt::GetArtikulTypeMenuActionDic(dicts, action, artifact.TypeId())) {
    if (std::string text = ArtikulTypeMenuActionDicExt::GetSuccessMessage(*row); !text.empty()) {
      return text;
    }
  }
  const auto row = DictExt::GetArtikulMenuActionDic(dicts, action);
  return row ? ArtikulMenuActionDicExt::GetSuccessMessage(*row) : "";
}

void DismantleMiddleware::Notify(const ArtifactData& artifact) const {
  const std::string text = GetText(artifact);
  if (artifact.TypeId() == _recipeType) {
    ShowRecipeLearnedWindow(text, artifact);
  } else {
    IApp::Instance().ConfirmationMessageController().Show(text);
  }
}

void DismantleMiddleware::Notify(const Ref<ArtifactData>& artifact, ToastTheme theme) const {
  ThingToasts::Get().ShowItem(theme, GetText(*artifact), artifact);
}

void DismantleMiddleware::ShowRecipeLearnedWindow(const std::string& title,
                                                  const ArtifactData& artifact) const {
  // What it teaches stands in what is left of it.
  const auto info = DictExt::GetDismantleInfoDic(_dictionaries->D(), artifact.ArtikulId());
  // The first parameter of the first reward is the id of the scheme. Without a row or a reward it
  // is 0, and the dialog is shown all the same.
  const int64_t schemeId = info && info->rewards_size() ? ValueAt(info->rewards(0).params(), 0) : 0;
  DialogNotice notice;
  notice.Title = title;
  notice.Description =
      StringExt::Replacer(GetValue("CRAFT/RECIPE_LEARNED_ANNOTATION"), {{"recipe_name", artifact.Title()}});
  // The first button has only a caption. The second carries its call with the scheme's id already
  // bound, so the artifact isn't needed any more when the player presses it.
  notice.Buttons = {{GetValue("BLITZ/GREAT")},
                    {GetValue("CRAFT/WORKSHOP"),
                     {_router, &GameFeatureRouterManager::ShowCraft, static_cast<uint32_t>(schemeId)}}};
  PlayerNotices::Get().ShowDialog(notice);
}
