#pragma once

#include "engine/motion/Tween.h"
#include "engine/scene/Authored.h"

class FighterFigure;

/// The mages of a squad in the world. There is room for some of them, and whoever acts or is hit steps
/// forward.
class SquadStage final : public Component {
 public:
  Ref<FighterFigure> Add(const std::string& assetId);
  void StepForward(const Ref<FighterFigure>& figure);
  /// Whoever fell in front lies in the way of the field's stones: a little later the next one takes his
  /// place.
  void MakeWay();

 private:
  void HandleWayMade();
  void TakePlaces();

  Template<FighterFigure> _figure{"_figure"};
  /// The first one is in front.
  AuthoredList<SceneObject> _places{"_places"};
  std::vector<Ref<FighterFigure>> _row;
  Tween _makingWay;
};
