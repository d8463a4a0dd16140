#pragma once

#include <vector>

#include "data/tables/Row.h"
#include "engine/scene/Authored.h"
#include "ui/filters/FilterListElement.h"

class Button;
class GameRawImage;
class RewardsRender;
class Text;
namespace protocol::dic {
class RatingPrizeDic;
}

/// The places of a ranking that win the same.
class PrizeListElement final : public Component {
 public:
  using PrizeRow = Row<protocol::dic::RatingPrizeDic>;

  /// `period`: for how long the ranking counts, in words.
  void Init(PrizeRow prize, const std::string& period);
  const PrizeRow& Prize() const { return _prize; }
  void SetSelected(bool isSelected) { _selector->SetActive(isSelected); }

  Event<PrizeListElement&> ElementClickedEvent;

  void Awake() override;

 private:
  void HandleClicked() { ElementClickedEvent(*this); }

  Authored<SceneObject> _selector{"_selector"};
  Authored<Text> _title{"_title"};
  Authored<Text> _timePeriod{"_timePeriod"};
  Authored<Button> _button{"_button"};
  Authored<GameRawImage> _bgImage{"_bgImage"};
  PrizeRow _prize;
};

/// The prizes of a ranking, and what the chosen places win: `<PrizeList field="_prizes"/>`.
class PrizeList final : public Component {
 public:
  /// In place of those before. The first one is chosen.
  void Show(const std::vector<PrizeListElement::PrizeRow>& prizes, const std::string& period);

 private:
  void Select(PrizeListElement& element);

  Template<PrizeListElement> _prizeListElementTemplate{"_prizeListElementTemplate"};
  Authored<SceneObject> _content{"_content"};
  Authored<RewardsRender> _rewardsView{"_rewardsView"};
  /// Takes the place of all else if nothing can be won.
  Authored<SceneObject> _nothing{"_nothing", Field::MAY_MISS};
  Authored<SceneObject> _prizes{"_prizes", Field::MAY_MISS};
  std::vector<Ref<PrizeListElement>> _elements;
};

/// The ratings that have prizes here, by their `type_id`, each once; `unnamed` is called what has no row.
std::vector<FilterListElement::FilterData> PeriodsOf(const std::vector<PrizeListElement::PrizeRow>& prizes,
                                                     const Dicts& dicts, const std::string& unnamed = "");
