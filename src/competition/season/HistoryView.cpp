/*
 * Shows the battles that are over as a list, and one of them with both squads after a click. The
 * mediator sends each wish to the controller; the answer lands in the model, and an event then
 * leads to ShowFirst, ShowNext or ShowBattle, or back to ShowList if the battle was refused. The
 * state of the view follows this path from LIST over PENDING to INFO. The colossus filter and the
 * toggle for one's own battles both start the list again from its first page.
 */
#include "competition/season/HistoryView.h"

#include "data/rows/DicColossusExt.h"
#include "engine/text/EscapeMarkup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "framework/Collections.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/TimeUtils.h"
#include "protocol/DicColossus.pb.h"
#include "protocol/ModColossus.pb.h"
#include "protocol/ModCombat.pb.h"
#include "ui/assets/GameAssetView.h"
#include "ui/tooltips/TextToolTip.h"

COMPONENT(ValueIconTitleValue);
COMPONENT(BattleHistoryListElement);
COMPONENT(HistoryScrollView);
COMPONENT(ParticipantRow);
COMPONENT(ParticipantsTable);
COMPONENT(BattleInfoView);
COMPONENT(HistoryView);

// A battle

void ValueIconTitleValue::SetIcon(const std::string& assetId) { _icon->SetAssetId(assetId); }
void ValueIconTitleValue::SetTitle(const std::string& title) { _title->SetText(title); }
void ValueIconTitleValue::UpdateValues(int64_t value1, int64_t value2) {
  Show(*_value1, value1);
  Show(*_value2, value2);
}

void ValueIconTitleValue::Show(Text& text, int64_t value) {
  // Colour channels run from 0 to 1, so byte values are divided by 255: 73 becomes about 0.29.
  constexpr Color GAIN{73 / 255.0f, 203 / 255.0f, 78 / 255.0f};
  constexpr Color LOSS{1, 122 / 255.0f, 122 / 255.0f};
  text.SetText(std::to_string(value));
  // Zero counts as neither: 5 is shown as a gain, -5 as a loss, 0 in white.
  text.SetColor(value > 0 ? GAIN : value < 0 ? LOSS : WHITE);
}

void BattleHistoryListElement::ApplyArgs() {
  const auto& args = *Args();
  const auto& winner = args.Battle->clan_winner();
  const auto& loser = args.Battle->clan_loser();
  _colossusTitle->SetText(ColossusDicExt::GetTitle(*args.ColossusDic));
  _colossusIcon->SetAssetId(ColossusDicExt::GetIcon256(*args.ColossusDic));
  _date->SetText(TimeUtils::DateTimeFormat(args.Battle->battle_date()));
  _leftClanIcon->SetAssetId(args.WinnerClanCultAssetId);
  // Escaped, so that signs in a clan's name aren't read as text markup.
  _leftClanTitle->SetText(EscapeMarkup(winner.clan_info().clan_name()));
  _rightClanIcon->SetAssetId(args.LoserClanCultAssetId);
  _rightClanTitle->SetText(EscapeMarkup(loser.clan_info().clan_name()));
  // Find gives null for an outcome that has no look in the table; the glow is then left as it is.
  if (const auto* look = _glows.Find(args.GetOutcome())) {
    _glow->GetRect().SetLook(*look);
  }
  const auto& ratings = *args.ValidRatings;
  // Makes only the lines that are still lacking, the count of lines being the index of the next
  // rating: with 3 ratings a new row makes 3, and none for its next battle. Title and icon are set
  // only here, so the ratings have to keep their order from battle to battle.
  while (_lines.size() < ratings.size()) {
    const auto& rating = *ratings[_lines.size()];
    const auto line = _scoreTemplate.Make(_scores.Get());
    line->SetTitle(ColossusRatingDicExt::GetTitle(rating));
    line->SetIcon(ColossusRatingDicExt::GetIcon(rating));
    _lines.push_back(line);
  }
  for (size_t i = 0; i < ratings.size(); ++i) {
    // Type ids count from 1 and scores from 0, so type 3 reads the score at index 2. The cast
    // comes before the subtraction, so that an id of 0 gives -1 and can't wrap around.
    const int64_t index = static_cast<int64_t>(ratings[i]->type_id()) - 1;
    _lines[i]->UpdateValues(ValueAt(winner.scores(), index), ValueAt(loser.scores(), index));
  }
}

// Its squads

void ParticipantRow::Init(const HistoryModel::Participant& participant, size_t number) {
  _titleField->SetText(EscapeMarkup(participant.Info->nick()));
  _valueField->SetText(std::to_string(number));
  _deadMarker->SetActive(participant.IsDead);
  const auto* stone = _stones.Find(participant.StoneType);
  // A stone type without a sprite hides the icon, so that no picture from an earlier Init stays
  // visible.
  _dollIcon->GetObject().SetActive(stone);
  if (stone) {
    _dollIcon->SetSprite(*stone);
  }
}

void ParticipantsTable::Init(const std::vector<HistoryModel::Participant>& participants, int maxPlayers) {
  // The exchange empties _rows before the old rows are destroyed. The numbering below depends on
  // this, since it counts from the size of _rows.
  for (const auto& row : std::exchange(_rows, {})) {
    row->GetObject().Destroy();
  }
  _fighters->SetText(StringExt::Replacer(
      GameLocalization::GetValue("WORLD_AXIS/HISTORY/FIGHTERS"),
      {{"count", std::to_string(participants.size())}, {"maxCount", std::to_string(maxPlayers)}}));
  for (const auto& participant : participants) {
    _rows.push_back(_rowTemplate.Make(_content.Get()));
    // The row is already in the list here, so the first one gets number 1.
    _rows.back()->Init(participant, _rows.size());
  }
}

void BattleInfoView::Init(const HistoryModel::BattleFullInfo& info) {
  _generalInfo->SetData(info.Battle);
  // The winners go to the left table, on the side where the general info shows the winning clan.
  _leftTable->Init(info.WinSquad, info.MaxPlayers);
  _rightTable->Init(info.LoseSquad, info.MaxPlayers);
}

// The page

void HistoryViewMediator::SetupView(const Ref<HistoryView>& view) {
  using Mediator = HistoryViewMediator;
  Listen(Events(), &HistoryEvents::FirstHistoryRequestedEvent, {this, &Mediator::ShowFirst});
  Listen(Events(), &HistoryEvents::HistoryRequestedEvent, {this, &Mediator::ShowNext});
  Listen(Events(), &HistoryEvents::BattleInfoRequestedEvent, {this, &Mediator::ShowBattle});
  // Without this a refused request would leave the view in PENDING.
  Listen(Events(), &HistoryEvents::BattleInfoRefusedEvent, {this, &Mediator::ShowList});
  Listen(view->List(), &HistoryScrollView::MoreItemsAfterNeededEvent,
         {Controller(), &HistoryController::GetHistory});
  Listen(view->List(), &HistoryScrollView::onClick, {this, &Mediator::OpenBattle});
  // The head of an open battle is clickable as well and asks for its battle once more.
  Listen(view->BattleInfoView().GeneralInfo(), &BattleHistoryListElement::onClick,
         {this, &Mediator::OpenBattle});
  Listen(view->MyBattlesToggle(), &GreenToggle::ChangedEvent, {this, &Mediator::RequestFirstHistory});
  Listen(view->ColossusFilter(), &GenericFilterView::SelectedEvent,
         {this, &Mediator::HandleColossusSelected});
  Listen(view->ColossusFilter(), &DeselectableGenericFilterView::DeselectedEvent,
         {this, &Mediator::HandleColossusDeselected});
  Listen(view->BackButton(), &Button::ClickedEvent, {this, &Mediator::ShowList});
  ShowList();
  // The exchange returns the old flag, which is false at the first setup only. Later setups leave
  // the filter untouched.
  if (!std::exchange(_isFilterFilled, true)) {
    view->ColossusFilter().Init(Model()->ColossusFilters());
  }
  // What has come while another tab was shown.
  const auto& battles = Model()->AllBattles();
  const auto& shown = view->List().Data();
  // Compares length and elements, and fills the list again only if it differs from the model. Two
  // empty ranges count as equal, so before the first answer nothing is set here; ShowFirst then
  // runs when FirstHistoryRequestedEvent comes.
  if (!std::ranges::equal(shown, battles)) {
    ShowFirst();
  }
}

// Setup, the back button and a refused request all come through here, so the controller forgets
// the battle on each way back to the list.
void HistoryViewMediator::ShowList() {
  Controller()->ForgetBattle();
  View()->SetCurrentState(HistoryViewState::LIST);
}

void HistoryViewMediator::ShowFirst() {
  UpdateScrollRequestBounds();
  View()->List().SetItems(Model()->AllBattles());
  View()->SetIsEmpty(Model()->AllBattles().empty());
}

void HistoryViewMediator::ShowNext() {
  UpdateScrollRequestBounds();
  // Adds only the page that came last; passing AllBattles would show the earlier ones twice.
  View()->List().AddItems(Model()->LastRequestedBattles(), true);
}

void HistoryViewMediator::UpdateScrollRequestBounds() {
  // A next page number of 0 means that nothing more is to be asked for.
  View()->List().ActivateRequestBounds(Model()->NextPageNumber() != 0, false);
}

void HistoryViewMediator::RequestFirstHistory() {
  // Sends both filters each time, so changing one keeps the other in force.
  Controller()->GetFirstHistory(_colossusId, View()->MyBattlesToggle().IsEnabled());
}
void HistoryViewMediator::HandleColossusSelected(const std::any& colossusId) {
  // The cast needs exactly a uint32_t within the any: with another type, even a plain int, it
  // throws std::bad_any_cast.
  _colossusId = std::any_cast<uint32_t>(colossusId);
  RequestFirstHistory();
}
void HistoryViewMediator::HandleColossusDeselected() {
  _colossusId = 0;
  RequestFirstHistory();
}

void HistoryViewMediator::OpenBattle(const Ref<BattleHistoryListElementArgs>& battle) {
  // Comes before the request, so that an answer given at once isn't covered by PENDING again.
  View()->SetCurrentState(HistoryViewState::PENDING);
  Controller()->GetBattleInfo(battle);
}

void HistoryViewMediator::ShowBattle() {
  View()->SetCurrentState(HistoryViewState::INFO);
  View()->BattleInfoView().Init(Model()->CurrentBattleInfo());
}
