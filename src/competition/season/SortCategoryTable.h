#pragma once

#include <algorithm>

#include "competition/season/SeasonRatings.h"

class Button;
class Image;

enum class SortOrder : uint8_t { DEFAULT = 0, ASCENDING = 1, DESCENDING = 2 };

/// The head of a column.
class SortCategoryListElement final : public Component {
 public:
  void Init(const protocol::dic::ColossusRatingDic& category);
  SortOrder Order() const { return _order; }
  void SetOrder(SortOrder order);
  /// Up, down, and as it was.
  void SetNextSortOrder();

  Event<SortCategoryListElement&> ClickedEvent;

  void Awake() override;

 private:
  void HandleClicked() { ClickedEvent(*this); }

  Authored<Button> _button{"_button"};
  Authored<GameImage> _icon{"_icon"};
  Authored<Text> _title{"_title"};
  /// Points downwards.
  Authored<SceneObject> _orderIcon{"_orderIcon"};
  SortOrder _order = SortOrder::DEFAULT;
};

/// The heads of a season's rating: a press on one sorts the rows by it.
class SortCategoryTable final : public Component {
 public:
  /// In place of those before; nothing is sorted.
  void Init(const RatingsModel::Categories& categories);
  /// As the heads say. Equal rows stay in their order.
  template <class Args>
  std::vector<Ref<Args>> Sorted(std::vector<Ref<Args>> rows) const {
    for (size_t i = 0; i < _heads.size(); ++i) {
      const auto score = [i](const auto& row) { return row->Scores[i]; };
      if (_heads[i]->Order() == SortOrder::ASCENDING) {
        std::ranges::stable_sort(rows, std::less(), score);
      } else if (_heads[i]->Order() == SortOrder::DESCENDING) {
        std::ranges::stable_sort(rows, std::greater(), score);
      }
    }
    return rows;
  }

  Event<> SortedEvent;

 private:
  void HandleClicked(SortCategoryListElement& clicked);

  Template<SortCategoryListElement> _listElementTemplate{"_listElementTemplate"};
  Authored<SceneObject> _content{"_content"};
  /// At most one of them sorts.
  std::vector<Ref<SortCategoryListElement>> _heads;
};

/// What somebody has in each column.
class SeasonScores final : public Component {
 public:
  void Show(const std::vector<int64_t>& scores);

 private:
  Template<Text> _scoreTemplate{"_scoreTemplate"};
  std::vector<Ref<Text>> _labels;
};
