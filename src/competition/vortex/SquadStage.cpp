/*
 * Keeps the figures of a squad in a row whose order decides where each one stands. Adding,
 * stepping forward and making way change only the row, and TakePlaces then moves the figures to
 * match; those beyond the last place are hidden.
 */
#include "competition/vortex/SquadStage.h"

#include <algorithm>

#include "combat/panels/FighterFigure.h"

COMPONENT(SquadStage);

namespace {

constexpr float STEP_SECONDS = 0.35f;
constexpr float FALL_SECONDS = 1.2f;

}  // namespace

Ref<FighterFigure> SquadStage::Add(const std::string& assetId) {
  const auto figure = _figure.Make(*this);
  figure->SetAssetId(assetId);
  figure->GetObject().SetActive(false);
  _row.push_back(figure);
  TakePlaces();
  return figure;
}

void SquadStage::StepForward(const Ref<FighterFigure>& figure) {
  // A pending MakeWay would otherwise send the figure that has just stepped forward to the back.
  _makingWay.Kill();
  const auto found = std::ranges::find(_row, figure);
  if (found != _row.end() && found != _row.begin()) {
    // Those in front move back by one and keep their order: A, B, C with C chosen becomes C, A, B.
    std::rotate(_row.begin(), found, found + 1);
    TakePlaces();
  }
}

void SquadStage::MakeWay() { _makingWay = DelayedCall(FALL_SECONDS, {this, &SquadStage::HandleWayMade}); }

void SquadStage::HandleWayMade() {
  // The front figure goes to the end: A, B, C becomes B, C, A.
  std::rotate(_row.begin(), _row.begin() + 1, _row.end());
  TakePlaces();
}

void SquadStage::TakePlaces() {
  const auto& places = _places.All();
  for (size_t i = 0; i < _row.size(); ++i) {
    SceneObject& figure = _row[i]->GetObject();
    const bool isSeen = i < places.size();
    // Must be read before SetActive: a figure that was hidden jumps to its place, one already seen
    // glides there.
    const float seconds = figure.IsActiveSelf() ? STEP_SECONDS : 0;
    figure.SetActive(isSeen);
    if (isSeen) {
      Tween::KillAll(figure);
      Tween::LocalMove(figure, places[i]->LocalPosition(), seconds).Ease(Ease::IN_OUT_QUAD);
      Tween::Scale(figure, places[i]->LocalScale(), seconds).Ease(Ease::IN_OUT_QUAD);
    }
  }
}
