/*
 * Gives the common frame for showing what a milestone brings, with a group and a card type for
 * each kind. A group takes the content of one milestone, copies its template for each item and
 * lets the copy fill itself. Cards that open windows share a base that remembers the item, hears
 * the press and asks the content again before it opens anything. The content is shared by all
 * cards of a group, so they all follow the same event.
 */
#pragma once

#include "engine/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Text.h"
#include "liveops/events/MilestoneData.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/LevelCounter.h"
#include "ui/FillCopy.h"
#include "views/collections/CollectionView.h"
#include "views/items/ArtikulView.h"
#include "views/looks/AprView.h"
#include "views/medals/MedalView.h"

namespace liveevents {

/// One of the things that a milestone brings, with its name.
template <class T>
class StageContentElement : public Component {
 public:
  // Called by the group on a fresh copy. `content` is the whole that `item` belongs to, and
  // through it the card learns if it can be pressed.
  virtual void Show(const T& item, const Ref<StageContentData<T>>& content) = 0;

 protected:
  Text& Title() const { return *_title; }

 private:
  Authored<Text> _title{"_title"};
};

/// All things of one kind that a milestone brings. Without any it hides.
template <class T>
class StageContentGroup : public Component {
 public:
  // Compares the object, not what is in it: the same content again keeps its cards, while a new
  // object with equal items has them all rebuilt.
  void SetData(const Ref<StageContentData<T>>& data) {
    // Comes before the early return on purpose. `_data` starts empty, so a first call with none
    // counts as no change, and the group would otherwise stay visible.
    GetObject().SetActive(bool(data));
    if (data == _data) {
      return;
    }
    _data = data;
    // The old cards go even when the new data is none, so a hidden group holds none of them.
    for (const auto& element : _content->Children()) {
      element->Destroy();
    }
    if (data) {
      for (const T& item : data->Items) {
        // One bad row costs its own card.
        Guarded([&] {
          const auto element = _elementTemplate.Make(&*_content);
          FillCopy(element->GetObject(), [&] { element->Show(item, data); });
        });
      }
    }
  }

 private:
  Authored<SceneObject> _content{"_content"};
  Template<StageContentElement<T>> _elementTemplate{"_elementTemplate"};
  // What the cards were last made from. Holding it also keeps the address from being used by other
  // content, which the comparison relies on.
  Ref<StageContentData<T>> _data;
};

// Each group needs a plain name of its own, under which it is registered as a component and asked
// for by the section view.
class ArtkulsStageContentGroupView final : public StageContentGroup<Ref<ArtikulData>> {};
class MedalsStageContentGroupView final : public StageContentGroup<Ref<MedalDicWrapper>> {};
class AvatarsStageContentGroupView final : public StageContentGroup<Ref<AprDicWrapper>> {};
class CollectionsStageContentGroupView final : public StageContentGroup<Ref<CollectionData>> {};
class MonstersStageContentGroupView final : public StageContentGroup<Ref<MonsterData>> {};
class GiftsStageContentGroupView final : public StageContentGroup<Row<protocol::dic::SocialGiftDic>> {};

// `Show` is private here, yet the group reaches it through the public one of the base. The other
// cards do likewise.
class ArtikulElement final : public StageContentElement<Ref<ArtikulData>> {
  void Show(const Ref<ArtikulData>& artikul, const Ref<StageContentData<Ref<ArtikulData>>>& content) override;

  Authored<ArtikulView> _artikul{"_artikul"};
};

class MedalElement final : public StageContentElement<Ref<MedalDicWrapper>> {
  void Show(const Ref<MedalDicWrapper>& medal,
            const Ref<StageContentData<Ref<MedalDicWrapper>>>& content) override;

  Authored<MedalView> _medal{"_medal"};
};

class AvatarElement final : public StageContentElement<Ref<AprDicWrapper>> {
  void Show(const Ref<AprDicWrapper>& apr, const Ref<StageContentData<Ref<AprDicWrapper>>>& content) override;

  Authored<AprView> _apr{"_apr"};
};

/// One that opens a window of its own while the event runs. Its object is a button.
template <class T>
class OpeningElement : public StageContentElement<T> {
 public:
  void Awake() override {
    // Hooked once for the life of the card, so `Show` may run again without doubling the press.
    this->template Get<Button>()->ClickedEvent += {this, &OpeningElement::HandleClicked};
  }
  // Whoever overrides this must call it first, or a press would find neither item nor content.
  void Show(const T& item, const Ref<StageContentData<T>>& content) override {
    _item = item;
    _content = content;
  }

 protected:
  // Runs only for a press that the event allows, so it needn't ask again.
  virtual void Open(const T& item) = 0;

 private:
  void HandleClicked() {
    // Asked at the press and not in `Show`: the event may have ended since the card was drawn, and
    // then nothing opens.
    if (_content->InteractiveMode() != InteractiveBehavior::NonInteractable) {
      Open(_item);
    }
  }

  // A copy of the handle, a `Ref` or a `Row`, by which the card can pass the item on long after
  // `Show` has returned.
  T _item;
  Ref<StageContentData<T>> _content;
};

class CollectionElement final : public OpeningElement<Ref<CollectionData>> {
  void Show(const Ref<CollectionData>& collection,
            const Ref<StageContentData<Ref<CollectionData>>>& content) override;
  void Open(const Ref<CollectionData>& collection) override;

  Authored<CollectionIconView> _collection{"_collection"};
};

class MonsterElement final : public OpeningElement<Ref<MonsterData>> {
  void Show(const Ref<MonsterData>& monster, const Ref<StageContentData<Ref<MonsterData>>>& content) override;
  void Open(const Ref<MonsterData>& monster) override;

  Authored<LevelCounter> _level{"_level"};
  Authored<GameAssetViewRawImage> _apr{"_apr"};
};

// Its `Open` adds a condition of its own, as a gift may be shown that can't be sent.
class GiftElement final : public OpeningElement<Row<protocol::dic::SocialGiftDic>> {
  void Show(const Row<protocol::dic::SocialGiftDic>& gift,
            const Ref<StageContentData<Row<protocol::dic::SocialGiftDic>>>& content) override;
  void Open(const Row<protocol::dic::SocialGiftDic>& gift) override;

  Authored<GameImage> _image{"_image"};
};

}  // namespace liveevents
