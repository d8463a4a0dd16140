/*
 * Draws a collection at a given rank, as an icon and as a card around it. The card sets the title
 * and the rank in Roman numerals and passes the data on to the icon, which chooses between two
 * sets of pictures: the look that the current medal brings, or else the next medal. The icon alone
 * keeps the data and the rank; the card reads them back from it, so a press before SetInfo finds
 * no data and does nothing.
 */
#include "views/collections/CollectionView.h"

#include "data/player/UserData.h"
#include "data/rows/DicCollectionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/rows/MedalAprs.h"
#include "data/tables/DictWrappers.h"
#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "framework/app/Game.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/CollectionsManager.h"
#include "views/medals/RankLooks.h"

namespace {

// Of the picture's 128.
constexpr float MEDAL_ICON_SIZE = 64;
constexpr float APR_ICON_SIZE = 90;
constexpr float DEFAULT_SIZE = 128;

/// If the card has such a picture.
void ShowPart(const Authored<GameRawImage>& image, const std::string& assetId, float grey) {
  // A card may lack this picture. An empty asset id hides it, which is how Draw is told to leave
  // out the ribbon or the background.
  if (image) {
    image->GetObject().SetActive(!assetId.empty());
    image->SetAssetId(assetId);
    image->SetGrayscale(grey);
  }
}

}  // namespace

void CollectionIconView::SetData(Ref<CollectionData> data, Ref<UserData> user, uint32_t rank) {
  _data = std::move(data);
  _rank = rank;
  // With a current rank of 2, ranks 1 and 2 count as achieved and 3 is drawn grey.
  const bool isAchieved = IgnoreAchieved || _data->CurrentRank() >= rank;
  const float grey = isAchieved ? 0 : 1;
  // A rank without info leaves the pictures as they were; only the rank's look below is still
  // applied.
  if (const auto info = _data->CollectionDicGroup()->TryGetRankInfo(rank)) {
    const auto tables = Game::Instance()->Get<IDictProvider>();
    // The choice depends on the medal held now, not on the rank asked for. Without a medal, or
    // without a look in it for this cult and gender, the next medal is drawn.
    const auto current = _data->CurrentMedalDic();
    const auto apr = current ? MedalDicExt::TryGetApr(*current, *tables, user->CultId(), user->Gender())
                             : Ref<AprDicWrapper>();
    if (apr) {
      Draw(AprDicExt::Get128AssetId(*apr->Data()), APR_ICON_SIZE,
           isAchieved ? CollectionRankInfoDicExt::GetAprFrameAssetId(*info)
                      : _data->NonCollectionAvatarAssetId(),
           CollectionRankInfoDicExt::GetAvatarRibbonAssetId(*info), {}, grey);
    } else {
      // There may be no next medal; the icon then gets an empty asset id while the frame and
      // background are still set.
      const auto next = _data->NextMedalDic();
      Draw(next ? MedalDicExt::GetIconAssetId(*next) : "", MEDAL_ICON_SIZE,
           isAchieved ? CollectionRankInfoDicExt::GetFrameAssetId(*info) : _data->NonCollectionMedalAssetId(),
           {}, CollectionRankInfoDicExt::GetQuadBackgroundAssetId(*info), grey);
    }
  }
  if (*_framed) {
    GetRect().SetLook(LookOfRank(rank, isAchieved));
  }
}

void CollectionIconView::Draw(const std::string& picture, float size, const std::string& frame,
                              const std::string& ribbon, const std::string& background, float grey) {
  // The scale is 90 / 128, about 0.7, for a look and 64 / 128 = 0.5 for a medal.
  _iconAssetView->GetObject().SetLocalScale(size / DEFAULT_SIZE);
  _iconAssetView->SetAssetId(picture);
  _iconAssetView->SetGrayscale(grey);
  ShowPart(_rankFrame, frame, grey);
  ShowPart(_rankbackground, background, grey);
  // The ribbon keeps its colour even at a rank not yet achieved.
  ShowPart(_ribbon, ribbon, 0);
}

COMPONENT(CollectionIconView);

void CollectionView::SetInfo(const Ref<CollectionData>& data, const Ref<UserData>& user,
                             uint32_t rankToShow) {
  _title->SetText(data->Title());
  _rank->SetText(StringUtils::GetRomanNumber(rankToShow));
  _collectionIcon->SetData(data, user, rankToShow);
  const auto info = data->CollectionDicGroup()->TryGetRankInfo(rankToShow);
  if (_qualityBigBgLoader && info) {
    _qualityBigBgLoader->SetAssetId(CollectionRankInfoDicExt::GetHorizontalBackgroundAssetId(*info));
  }
}

COMPONENT(CollectionView);

void CollectionViewClickable::Awake() {
  CollectionView::Awake();
  Get<Button>()->ClickedEvent += {this, &CollectionViewClickable::HandleClicked};
}

void CollectionViewClickable::HandleClicked() {
  if (const auto collections = Game::Instance()->Get<CollectionsManager>(); collections && Data()) {
    collections->ShowCollectionInfoWindow(Data()->CollectionId(), Rank());
  }
}

COMPONENT(CollectionViewClickable);
