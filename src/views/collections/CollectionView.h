#pragma once

#include "data/collections/CollectionData.h"
#include "engine/ui/Text.h"
#include "ui/assets/GameImage.h"

class UserData;

/// The picture of a collection at one of its ranks: of the medal that it brings, or of the look that the
/// medal brings.
class CollectionIconView final : public Component {
 public:
  /// `user` is the collection's owner, whose cult and gender the look suits.
  void SetData(Ref<CollectionData> data, Ref<UserData> user, uint32_t rank);
  const Ref<CollectionData>& Data() const { return _data; }
  uint32_t Rank() const { return _rank; }

  /// Shows every rank as if the owner had it. Set it before the data.
  bool IgnoreAchieved = false;

 private:
  void Draw(const std::string& picture, float size, const std::string& frame, const std::string& ribbon,
            const std::string& background, float grey);

  /// A picture that stands free has no such look.
  Authored<bool> _framed{"_framed", true};
  // Pictures of the rank. Without them the card's own look shows it.

  Authored<GameRawImage> _rankFrame{"_rankFrame", Field::MAY_MISS};
  Authored<GameRawImage> _ribbon{"_ribbon", Field::MAY_MISS};
  Authored<GameRawImage> _rankbackground{"_rankbackground", Field::MAY_MISS};
  Authored<GameRawImage> _iconAssetView{"_iconAssetView"};
  Ref<CollectionData> _data;
  uint32_t _rank = 0;
};

/// The card of a collection at one of its ranks: `_card->SetInfo(collection, owner, collection->NextRank())`.
class CollectionView : public Component {
 public:
  void SetInfo(const Ref<CollectionData>& data, const Ref<UserData>& user, uint32_t rankToShow);
  const Ref<CollectionData>& Data() const { return _collectionIcon->Data(); }
  uint32_t Rank() const { return _collectionIcon->Rank(); }

  /// Shows every rank as if the owner had it. Set it before the collection.
  void SetIgnoreAchieved(bool value) { _collectionIcon->IgnoreAchieved = value; }

 private:
  Authored<Text> _title{"_title"};
  Authored<Text> _rank{"_rank"};
  Authored<GameRawImage> _qualityBigBgLoader{"_qualityBigBgLoader", Field::MAY_MISS};
  Authored<CollectionIconView> _collectionIcon{"_collectionIcon"};
};

/// One that tells more about the collection when it is pressed. Its object is a button.
class CollectionViewClickable final : public CollectionView {
 public:
  void Awake() override;

 private:
  void HandleClicked();
};
