#pragma once

#include "data/contests/TournamentData.h"
#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"

class GameRawImage;
class Text;

/// A kind of tournament, of which the player chooses one. What a press on it does is up to its window.
class TournamentListElementBase : public Component, public IPointerClickHandler {
 public:
  using Clicked = Callback<void(const Ref<TournamentListElementBase>&)>;

  Clicked ClickEventHandler;
  /// From 1, by which hints find it.
  int32_t Index = 0;

  void SetSelected(bool selected);
  /// It can't be chosen for now.
  void SetPale(bool isPale);

  void Dispose() override { ClickEventHandler = {}; }
  void OnDestroy() override { ClickEventHandler = {}; }
  void OnPointerClick(PointerData&) override;

 protected:
  /// Lets a hint point at this one if it asks for its place and kind.
  void CheckGuideTarget(uint32_t typeId);

  Authored<Text> _title{"_title"};
  Authored<GameRawImage> _banner{"_banner"};

 private:
  Authored<SceneObject> _selectedImage{"_selectedImage"};
  Authored<SceneObject> _borderImage{"_borderImage"};
};

/// Of the cup whose kinds are `T`s.
template <std::derived_from<ITournament> T>
class TournamentListElementOf : public TournamentListElementBase {
 public:
  void Init(int32_t index, Ref<T> tournamentData, Clicked onClick) {
    _data = std::move(tournamentData);
    Index = index;
    ClickEventHandler = std::move(onClick);
    UpdateView();
    CheckGuideTarget(_data->TypeId());
  }
  const Ref<T>& TournamentData() const { return _data; }

  virtual void UpdateView() = 0;

 private:
  Ref<T> _data;
};
