/*
 * Draws the heads of a rating's columns and a row's scores beneath them. A press on a head moves
 * it to its next order, resets the others and raises SortedEvent; whoever owns the rows then calls
 * Sorted to get them in the new order.
 */
#include "competition/season/SortCategoryTable.h"

#include "data/rows/DicColossusExt.h"
#include "engine/ui/Button.h"
#include "protocol/DicColossus.pb.h"

COMPONENT(SortCategoryListElement);
COMPONENT(SortCategoryTable);
COMPONENT(SeasonScores);

void SortCategoryListElement::Awake() {
  Listen(_button, &Button::ClickedEvent, {this, &SortCategoryListElement::HandleClicked});
}

void SortCategoryListElement::Init(const protocol::dic::ColossusRatingDic& category) {
  _icon->SetAssetId(ColossusRatingDicExt::GetIcon(category));
  _title->SetText(ColossusRatingDicExt::GetTitle(category));
  SetOrder(SortOrder::DEFAULT);
}

void SortCategoryListElement::SetOrder(SortOrder order) {
  _order = order;
  _orderIcon->SetActive(order != SortOrder::DEFAULT);
  // The arrow is drawn pointing downwards, so a vertical scale of -1 turns it up for the ascending
  // order.
  _orderIcon->SetLocalScale({1, order == SortOrder::ASCENDING ? -1.0f : 1.0f, 1});
}

void SortCategoryListElement::SetNextSortOrder() {
  SetOrder(_order == SortOrder::DEFAULT     ? SortOrder::ASCENDING
           : _order == SortOrder::ASCENDING ? SortOrder::DESCENDING
                                            : SortOrder::DEFAULT);
}

void SortCategoryTable::Init(const RatingsModel::Categories& categories) {
  // The list is emptied before the old heads are destroyed, so it holds none of them while that
  // goes on.
  for (const auto& head : std::exchange(_heads, {})) {
    head->GetObject().Destroy();
  }
  for (const auto& category : categories) {
    const auto head = _listElementTemplate.Make(_content.Get());
    head->Init(*category);
    head->ClickedEvent += {this, &SortCategoryTable::HandleClicked};
    // A head's index here is the index into a row's Scores when sorting, so heads must keep the
    // order of the categories.
    _heads.push_back(head);
  }
}

void SortCategoryTable::HandleClicked(SortCategoryListElement& clicked) {
  clicked.SetNextSortOrder();
  for (const auto& head : _heads) {
    if (head.Get() != &clicked) {
      head->SetOrder(SortOrder::DEFAULT);
    }
  }
  // Raised only after the other heads are reset, because listeners sort by what all heads say at
  // that moment.
  SortedEvent();
}

void SeasonScores::Show(const std::vector<int64_t>& scores) {
  while (_labels.size() < scores.size()) {
    _labels.push_back(_scoreTemplate.Make(&GetObject()));
  }
  for (size_t i = 0; i < scores.size(); ++i) {
    _labels[i]->SetText(std::to_string(scores[i]));
  }
}
