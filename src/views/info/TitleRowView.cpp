/*
 * Shows rows of information, each view taking the kind of `CommonRow` it knows. `SetData` stores
 * the row and calls the virtual `HandleDataChanged`, where a derived view first lets its base set
 * the title and then fills its own parts. The title and colour setters are virtual too and read
 * the stored row, so their result depends on the data given before.
 */
#include "views/info/TitleRowView.h"

#include "data/cost/Payer.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "protocol/DicPlayer.pb.h"

namespace {

/// The row of the skill that spells are paid with.
constexpr int32_t CURRENT_MANA = 5;

// Gives an empty id while the tables aren't there or lack the row.
std::string ManaIcon() {
  const auto tables = Game::Find<IDictProvider>();
  const auto row = tables && tables->D() ? DictExt::GetUserSkillDic(tables->D(), CURRENT_MANA) : nullptr;
  return row ? UserSkillDicExt::GetIconAssetId(*row) : "";
}

}  // namespace

void TitleRowView::SetData(const Ref<CommonRow>& data) {
  // Compares references, not contents: a row changed in place and given again isn't redrawn.
  if (data != _data) {
    // Stored before the call, since the handlers and the overridden `SetTitle` read it through
    // `Data()`.
    _data = data;
    HandleDataChanged();
  }
}

void TitleRowView::SetIndex(int32_t index) {
  _index = index;
  if (index % 2 && !_evenBgSprite->empty()) {
    GetRect().SetLook(*_evenBgSprite);
  }
}

void TitleIconLoaderValueRow::SetContainerAlign(Align align) {
  GetRect().Style().justify = align;
  // The style is changed directly, so the layout has to be told.
  GetRect().MarkForRebuild();
}

void LoaderValueRowView::OnDestroy() {
  if (_purse) {
    _purse->Dispose();
  }
}

void LoaderValueRowView::SetTitle(const std::string& title) {
  const auto row = As<ValueRow>(Data());
  // The colon leads over to something: "Price" becomes "Price:" if a value or price follows, and
  // stays "Price" alone. An empty title gets no colon and is hidden.
  const bool tellsMore = row && (!row->Value.empty() || row->Price || row->ManaPrice != 0);
  TitleIconLoaderValueRow::SetTitle(tellsMore && !title.empty() ? title + ":" : title);
  TitleField().GetObject().SetActive(!title.empty());
}

void LoaderValueRowView::SetTitleColor(const Color& color) {
  TitleIconLoaderValueRow::SetTitleColor(color);
  const auto row = As<ValueRow>(Data());
  // `IsValid` has three states: unset gives `CLEAR`, otherwise the colour for met or unmet.
  // `CLEAR` lets the value take the title's colour, which replaces the `ValueColor` set with the
  // data.
  const Color own = !row || !row->IsValid ? CLEAR : *row->IsValid ? *_validColor : *_invalidColor;
  SetValueColor(own == CLEAR ? color : own);
  if (_manaPrice) {
    _manaPrice->SetColor(color);
  }
  if (_resourcesPrice) {
    _resourcesPrice->SetColor(color);
  }
}

void LoaderValueRowView::HandleDataChanged() {
  TitleIconLoaderValueRow::HandleDataChanged();
  const auto data = As<ValueRow>(Data());
  const ValueRow& row = data ? *data : *Make<ValueRow>();
  if (_image) {
    // The mark is shown only for a row that states a condition; an unset `IsValid` still counts as
    // met for the look below.
    _image->GetObject().SetActive(row.IsValid.has_value());
    _image->SetName(row.IsValid.value_or(true) ? *_valid_OK : *_valid_NOT_OK);
  }
  const std::string& look = row.IsValid.value_or(true) ? *_validLook : *_invalidLook;
  if (!look.empty()) {
    GetRect().SetLook(look);
  }
  Loader().GetObject().SetActive(!row.IconAssetId.empty());
  SetIcon(row.IconAssetId);
  ValueField().GetObject().SetActive(!row.Value.empty());
  SetValue(row.Value);
  SetValueColor(row.ValueColor);
  ShowPrice(row);
}

void LoaderValueRowView::ShowPrice(const ValueRow& row) {
  if (_manaPrice) {
    _manaPrice->GetObject().SetActive(row.ManaPrice > 0);
    if (row.ManaPrice > 0) {
      _manaPrice->SetIconAssetId(ManaIcon());
      _manaPrice->SetValue(static_cast<double>(row.ManaPrice));
    }
  }
  if (_resourcesPrice) {
    // This view owns the purse, so the old one is disposed of before another takes its place;
    // `OnDestroy` does the same for the last.
    if (const auto before = std::exchange(_purse, {})) {
      before->Dispose();
    }
    if (row.BalanceSource) {
      _purse = Make<BalancePayer>(row.BalanceSource);
    }
    _resourcesPrice->GetObject().SetActive(static_cast<bool>(row.Price));
    _resourcesPrice->Init(_purse, row.Price ? Money::FromResourceSet(*row.Price) : Money());
  }
}

void DescriptionRowView::HandleDataChanged() {
  TitleRowView::HandleDataChanged();
  if (const auto row = As<DescriptionRow>(Data())) {
    SetTitleColor(row->Color);
  }
}

COMPONENT(TitleRowView);
COMPONENT(TitleIconLoaderValueRow);
COMPONENT(LoaderValueRowView);
COMPONENT(DescriptionRowView);
