/*
 * Fills the cards for what a milestone brings and opens windows from those that can be pressed. A
 * group makes a card and calls its `Show` with the item and the content it belongs to, which tells
 * whether the event lets it be pressed. Artikuls, medals and avatars leave the press to their
 * inner views. The other kinds keep the item through `OpeningElement` and get it back in `Open`
 * when the press is allowed.
 */
#include "liveops/events/StageContentGroups.h"

#include "data/monsters/MonsterData.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "framework/app/Game.h"
#include "framework/app/IApp.h"
#include "liveops/events/GdEventCategories.h"
#include "liveops/events/GdEventData.h"
#include "liveops/events/MonsterInfoWindow.h"
#include "liveops/gifts/GiftWindow.h"
#include "protocol/DicPlayer.pb.h"
#include "session/looks/AprsModel.h"
#include "session/managers/AprsManager.h"
#include "session/managers/CollectionsManager.h"
#include "ui/windows/PopupController.h"

using protocol::dic::SocialGiftDic;

namespace liveevents {

void ArtikulElement::Show(const Ref<ArtikulData>& artikul,
                          const Ref<StageContentData<Ref<ArtikulData>>>& content) {
  Title().SetText(artikul->Title());
  _artikul->SetData(artikul);
  // Stricter than the cards that open windows: those take any mode but `NonInteractable`, this one
  // takes `Default` alone.
  _artikul->Interactable = content->InteractiveMode() == InteractiveBehavior::Default;
}

void MedalElement::Show(const Ref<MedalDicWrapper>& medal,
                        const Ref<StageContentData<Ref<MedalDicWrapper>>>& content) {
  Title().SetText(MedalDicExt::GetTitle(*medal->Data()));
  _medal->SetMode(content->InteractiveMode());
  _medal->SetData(medal);
}

void AvatarElement::Show(const Ref<AprDicWrapper>& apr,
                         const Ref<StageContentData<Ref<AprDicWrapper>>>& content) {
  const auto looks = Game::Instance()->Get<AprsManager>()->Model();
  // Two things can leave this empty: the manager has no model yet, or the model doesn't know the
  // id. The picture is still shown then, but without a name or tooltip, and it can't be pressed.
  const auto look = looks ? looks->TryGetAprDataByAprId(apr->Id()) : nullptr;
  _apr->SetMode(look ? content->InteractiveMode() : InteractiveBehavior::NonInteractable);
  _apr->SetData(apr);
  // The tooltip is optional on the authored object, so it is looked up each time.
  if (const auto toolTip = _apr->Get<ToolTip>()) {
    toolTip->SetEnabled(bool(look));
  }
  Title().GetObject().SetActive(bool(look));
  // Emptied as well as hidden, so no text is left over from the template.
  Title().SetText(look ? look->Title() : "");
}

void CollectionElement::Show(const Ref<CollectionData>& collection,
                             const Ref<StageContentData<Ref<CollectionData>>>& content) {
  // Must be called, for it stores what a later press needs. The monster and gift cards do the
  // same.
  OpeningElement::Show(collection, content);
  Title().SetText(collection->Title());
  // `Evt` is weak and is made strong here to reach the user, so the event must still be there when
  // the card is filled.
  _collection->SetData(collection, Ref<GdEventData>(content->Evt)->User(), collection->CurrentRank());
}
void CollectionElement::Open(const Ref<CollectionData>& collection) {
  Game::Instance()->Get<CollectionsManager>()->ShowCollectionInfoWindow(collection->CollectionId(),
                                                                        collection->CurrentRank());
}

void MonsterElement::Show(const Ref<MonsterData>& monster,
                          const Ref<StageContentData<Ref<MonsterData>>>& content) {
  OpeningElement::Show(monster, content);
  Title().SetText(monster->Title());
  _level->SetLevel(monster->Level());
  _apr->SetAssetId(AprDicExt::Get1024AssetId(*monster->Apr()->Data()));
}
// Reached only through `HandleClicked`, which has already asked whether the event allows it.
void MonsterElement::Open(const Ref<MonsterData>& monster) {
  IApp::Instance().PopupController().Show<MonsterInfoWindow>(Make<MonsterInfoWindowArgs>(monster));
}

void GiftElement::Show(const Row<SocialGiftDic>& gift,
                       const Ref<StageContentData<Row<SocialGiftDic>>>& content) {
  OpeningElement::Show(gift, content);
  Title().SetText(SocialGiftDicExt::GetTitle(*gift));
  _image->SetAssetId(SocialGiftDicExt::GetIconAssetId(*gift));
}
// A second check after that of the event. The stub can fill several cards in a running event, and
// a press on any of them ends here without a window.
void GiftElement::Open(const Row<SocialGiftDic>& gift) {
  // The one that stands for others can't be sent.
  if (gift->enabled()) {
    IApp::Instance().PopupController().Show<gifts::GiftWindow>(Make<gifts::GiftWindowArgs>(gift));
  }
}

}  // namespace liveevents

// Every kind has three entries in this list: the abstract element that its group's template is
// typed by, the group, and the element that is really shown. A new kind follows the same pattern.
COMPONENT_INTERFACE(liveevents::StageContentElement<Ref<ArtikulData>>);
COMPONENT_INTERFACE(liveevents::StageContentElement<Ref<MedalDicWrapper>>);
COMPONENT_INTERFACE(liveevents::StageContentElement<Ref<AprDicWrapper>>);
COMPONENT_INTERFACE(liveevents::StageContentElement<Ref<CollectionData>>);
COMPONENT_INTERFACE(liveevents::StageContentElement<Ref<MonsterData>>);
COMPONENT_INTERFACE(liveevents::StageContentElement<Row<SocialGiftDic>>);
COMPONENT(liveevents::ArtkulsStageContentGroupView);
COMPONENT(liveevents::MedalsStageContentGroupView);
COMPONENT(liveevents::AvatarsStageContentGroupView);
COMPONENT(liveevents::CollectionsStageContentGroupView);
COMPONENT(liveevents::MonstersStageContentGroupView);
COMPONENT(liveevents::GiftsStageContentGroupView);
COMPONENT(liveevents::ArtikulElement);
COMPONENT(liveevents::MedalElement);
COMPONENT(liveevents::AvatarElement);
COMPONENT(liveevents::CollectionElement);
COMPONENT(liveevents::MonsterElement);
COMPONENT(liveevents::GiftElement);
