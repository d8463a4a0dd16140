#pragma once

#include "engine/motion/Tween.h"
#include "ui/lists/ScrollGenericBase.h"
#include "ui/states/ComponentWithStates.h"

/// What a ranking's list says of itself.
enum class RankingState { UNKNOWN_STATE, RECEIVING, EMPTY, FILLED };

/// A ranking: its list, the row of whoever plays pinned below it, and what is said while nobody stands there.
/// `TList` is the recycling list, `TRow` its row:
///
///     class PortalRanking final : public RankingView<PortalRatingScrollView, UserInPortalRatingListElement>
///     {};
///
///     <Ranks with="PortalRanking" field="_ranking">
///       <PortalRatingScrollView field="_list" at="fill" rowSize="54">...</PortalRatingScrollView>
///       <MyPortalRow slot="own" field="_myRow"/>
///     </Ranks>
template <class TList, class TRow>
class RankingView : public ComponentWithStates<RankingState> {
 public:
  using Args = typename TRow::ElementArgs;

  /// A row was clicked, also the own one.
  Event<Ref<Args>> onClick;

  /// Unless they come soon, it says that they are on their way.
  void AwaitRows() {
    constexpr float PATIENCE = 0.35f;
    _awaiting.Kill();
    _awaiting = DelayedCall(PATIENCE, {this, &RankingView::ShowReceiving}).Link(*this);
  }
  void ShowReceiving() {
    SetRows({});
    SetMyRow({});
    this->SetCurrentState(RankingState::RECEIVING);
  }
  void SetRows(const std::vector<Ref<Args>>& rows) {
    _awaiting.Kill();
    _list->SetItems(rows);
    this->SetCurrentState(rows.empty() ? RankingState::EMPTY : RankingState::FILLED);
  }
  /// None takes it away.
  void SetMyRow(const Ref<Args>& row) {
    if (_myRow) {
      _myRow->GetObject().SetActive(static_cast<bool>(row));
      if (row) {
        _myRow->SetData(row);
      }
    }
  }

  /// Who overrides it calls it too.
  void Awake() override {
    _list->onClick += {this, &RankingView::HandleClicked};
    if (_myRow) {
      _myRow->onClick += {this, &RankingView::HandleClicked};
    }
  }

 private:
  void HandleClicked(Ref<Args> row) { onClick(row); }

  Authored<TList> _list{"_list"};
  Authored<TRow> _myRow{"_myRow", Field::MAY_MISS};
  Tween _awaiting;
};
