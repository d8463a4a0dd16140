#include "views/collections/CollectionView.h"

#include "data/player/UserData.h"
#include "data/rows/DicCollectionsExt.h"
#include "data/rows/DicPlayerExt.h"
#include "data/rows/MedalAprs.h"
#include "data/tables/DictWrappers.h"
#include "framework/app/Game.h"
#include "framework/text/StringUtils.h"
#include "protocol/DicCollections.pb.h"
#include "protocol/DicPlayer.pb.h"
#include "session/managers/CollectionsManager.h"

namespace {

// Of the picture's 128.
constexpr float MEDAL_ICON_SIZE = 64;
constexpr float APR_ICON_SIZE = 90;
constexpr float DEFAULT_SIZE = 128;

void ShowPart(GameRawImage& image, const std::string& assetId) {
  image.GetObject().SetActive(!assetId.empty());
  image.SetAssetId(assetId);
}

}  // namespace

void CollectionIconView::SetData(Ref<CollectionData> data, Ref<UserData> user, uint32_t rank) {
  _data = std::move(data);
  _rank = rank;
  const bool isAchieved = IgnoreAchieved || _data->CurrentRank() >= rank;
  if (const auto info = _data->CollectionDicGroup()->TryGetRankInfo(rank)) {
    const auto tables = Game::Instance()->Get<IDictProvider>();
    const auto current = _data->CurrentMedalDic();
    const auto apr = current ? MedalDicExt::TryGetApr(*current, *tables, user->CultId(), user->Gender())
                             : Ref<AprDicWrapper>();
    if (apr) {
      Draw(AprDicExt::Get128AssetId(*apr->Data()), APR_ICON_SIZE,
           isAchieved ? CollectionRankInfoDicExt::GetAprFrameAssetId(*info)
                      : _data->NonCollectionAvatarAssetId(),
           CollectionRankInfoDicExt::GetAvatarRibbonAssetId(*info), {});
    } else {
      const auto next = _data->NextMedalDic();
      Draw(next ? MedalDicExt::GetIconAssetId(*next) : "", MEDAL_ICON_SIZE,
           isAchieved ? CollectionRankInfoDicExt::GetFrameAssetId(*info) : _data->NonCollectionMedalAssetId(),
           {}, CollectionRankInfoDicExt::GetQuadBackgroundAssetId(*info));
    }
  }
  const float grey = isAchieved ? 0 : 1;
  _iconAssetView->SetGrayscale(grey);
  _rankbackground->SetGrayscale(grey);
  _rankFrame->SetGrayscale(grey);
}

void CollectionIconView::Draw(const std::string& picture, float size, const std::string& frame,
                              const std::string& ribbon, const std::string& background) {
  _iconAssetView->GetObject().SetLocalScale(size / DEFAULT_SIZE);
  _iconAssetView->SetAssetId(picture);
  _rankFrame->SetAssetId(frame);
  ShowPart(*_ribbon, ribbon);
  ShowPart(*_rankbackground, background);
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
  _button->ClickedEvent += {this, &CollectionViewClickable::HandleClicked};
}

void CollectionViewClickable::HandleClicked() {
  if (const auto collections = Game::Instance()->Get<CollectionsManager>(); collections && Data()) {
    collections->ShowCollectionInfoWindow(Data()->CollectionId(), Rank());
  }
}

COMPONENT(CollectionViewClickable);
