/*
 * Holds the cards of the current list and works out which are taken and which can be had now.
 * SetInfo stores an answer; the cards are then updated in place or built anew from the answer, the
 * dictionary and the bank, and ReLink settles who waits for whom. The cards point into the stored
 * answer, so a purchase marked on a card is known to the model as well. For the last chance
 * ShowCheaperCards swaps the cards for their cheaper counterparts.
 */
#include "items/endless/EndlessPaymentOptionsListModel.h"

#include <algorithm>
#include <cmath>

#include "data/player/UserData.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/text/Format.h"
#include "framework/time/BackTime.h"
#include "protocol/Dic.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/bank/BankModel.h"
#include "session/login/ServerTimeManager.h"

using bank::EndlessPaymentOptionData;

namespace {

std::string IdOf(const Ref<CardData>& card) { return card ? card->Option->OptionIdString() : std::string(); }

}  // namespace

// A card

CardData::CardData(Ref<EndlessPaymentOptionData> option, Ref<EndlessPaymentOptionListData> list,
                   Shared<Info> info, bool permanentlyLock)
    : Option(std::move(option)),
      List(std::move(list)),
      PermanentlyLock(permanentlyLock),
      _info(std::move(info)) {}

// Prev is as the last ReLink() left it, so a purchase opens the card behind it only after that
// call.
bool CardData::IsOpen() const { return !IsComplete() && !PermanentlyLock && !Node.Prev.Lock(); }

void CardData::SetupPurchased() {
  _isComplete = true;
  // Goes into the shared answer too, so that BuildCards() finds the card taken if it runs again
  // before the next answer.
  _info->set_is_purchased(true);
}

void CardData::Update(Shared<Info> info, bool isPurchased) {
  _info = std::move(info);
  _isComplete = isPurchased;
}

const google::protobuf::RepeatedPtrField<protocol::RewardInfo>& CardData::GetRewards() const {
  return _info->rewards();
}

std::string CardData::CardNode::ToString() const {
  return Compose("Node[ Prev: {0}, Next: {1} ]", {IdOf(Prev.Lock()), IdOf(Next.Lock())});
}

std::string CardData::ToString() const {
  const auto text = [](bool value) { return value ? "True" : "False"; };
  return Compose("Card[ OptionId: {0}, IsComplete: {1}, _info.IsPurchased: {2}, Node: {3}]",
                 {Option->OptionIdString(), text(_isComplete), text(_info->is_purchased()), Node.ToString()});
}

// The list

EndlessPaymentOptionsListModel::EndlessPaymentOptionsListModel(
    int32_t multipleLobbyVisitForEntryPointWidget, size_t minDisplayOptionCount, Ref<IGame> game,
    const ICurrentTimeProvider& currentTimeProvider, Ref<IDictProvider> dictProvider,
    Ref<bank::BankModel> bank, Ref<UserData> user)
    : AbstractModel(std::move(user)),
      MultipleLobbyVisitForEntryPointWidget(multipleLobbyVisitForEntryPointWidget),
      _minDisplayOptionCount(minDisplayOptionCount),
      _game(std::move(game)),
      _currentTimeProvider(currentTimeProvider),
      _dictProvider(std::move(dictProvider)),
      _bank(std::move(bank)) {}
EndlessPaymentOptionsListModel::~EndlessPaymentOptionsListModel() = default;

bool EndlessPaymentOptionsListModel::IsRunning() {
  return IsAvail() && TryGetCurrentList()->BackTime->Backtime() > 0;
}

Ref<EndlessPaymentOptionListData> EndlessPaymentOptionsListModel::TryGetCurrentList() {
  if (!_optionInfos) {
    return {};
  }
  const uint32_t id = _optionInfos->list_id();
  // The expiry date isn't looked at here: the list outlives it for the sake of the last chance,
  // and its one BackTime serves both the timer and the entry point.
  if (_currentList && _currentList->ListDic->endless_payment_option_list_id() == id) {
    return _currentList;
  }
  const Dicts& dicts = _dictProvider->D();
  const auto& lists = dicts->endless_payment_option_lists();
  const auto row = std::ranges::find(
      lists, id, &protocol::dic::EndlessPaymentOptionListDic::endless_payment_option_list_id);
  const uint64_t now = _currentTimeProvider.GetUnixTimeMilliseconds();
  // A list that is already over is refused, which also keeps the subtraction below from going
  // under zero.
  if (row == lists.end() || now >= row->expiration_date()) {
    return {};
  }
  _currentList = Make<EndlessPaymentOptionListData>();
  _currentList->ListDic = PartOf(dicts, *row);
  // Milliseconds become whole seconds: 2600 left gives 3, and 2400 gives 2.
  _currentList->BackTime = Make<BackTime>(
      static_cast<float>(std::nearbyint(static_cast<double>(row->expiration_date() - now) / 1000)));
  return _currentList;
}

void EndlessPaymentOptionsListModel::SetInfo(const Answer& answer) {
  _optionInfos = std::make_shared<Answer>(answer);
  if (_currentList && _currentList->ListDic->endless_payment_option_list_id() == answer.list_id()) {
    // For the same list the card objects stay, and with them the cheaper prices if they are on.
    UpdateCards();
  } else {
    // The last chance was that of the list before.
    IsAwaiteShowDiscountOffer = false;
    BuildCards();
  }
}

bool EndlessPaymentOptionsListModel::RebuildCards() {
  // BuildCards() would go back to the full prices, so the cheaper cards are left alone.
  const bool isPossible = _optionInfos && !_isDiscountEnabled;
  if (isPossible) {
    BuildCards();
  }
  return isPossible;
}

Shared<CardData::Info> EndlessPaymentOptionsListModel::FindInfo(uint32_t optionId) const {
  auto& infos = *_optionInfos->mutable_options();
  const auto found = std::ranges::find(infos, optionId, &Info::option_id);
  // Points at the entry but shares ownership of the whole answer, so a card can go on using its
  // entry after the next answer has replaced this one.
  return found == infos.end() ? Shared<Info>() : Shared<Info>(_optionInfos, &*found);
}

bool EndlessPaymentOptionsListModel::IsPurchased(const Info& info) const {
  if (info.is_purchased()) {
    return true;
  }
  const auto& rows = _dictProvider->D()->endless__payment_options_list_options();
  const auto dearer = std::ranges::find(
      rows, info.option_id(), &protocol::dic::EndlessPaymentOptionListOptionDic::discount_option_id);
  // If 107 is the cheaper option of 7 and the server has told that 7 is purchased, 107 counts as
  // taken too.
  const auto told = dearer == rows.end() ? nullptr : FindInfo(dearer->base_option().option_id());
  return told && told->is_purchased();
}

void EndlessPaymentOptionsListModel::UpdateCards() {
  for (const auto& card : _cards) {
    // A card that the new answer leaves out keeps the state it had.
    if (const auto info = FindInfo(card->Option->OptionId())) {
      card->Update(info, IsPurchased(*info));
    }
  }
  ReLink();
}

void EndlessPaymentOptionsListModel::BuildCards() {
  _cards.clear();
  // Another list begins at its full prices.
  _isDiscountEnabled = false;
  const auto list = TryGetCurrentList();
  if (!list) {
    return;
  }
  bool isBroken = false;
  for (const uint32_t id : list->ListDic->option_ids()) {
    // Ids that the server didn't mention are passed over and lock nothing. One that it did mention
    // but that the bank can't give locks all behind it: of 1, 2 and 3, with 2 not to be had, 1 and
    // 3 become cards, and 3 stays locked.
    if (const auto info = FindInfo(id)) {
      if (const auto card = TryConstructCard(list, info, isBroken)) {
        _cards.push_back(card);
      } else {
        isBroken = true;
      }
    }
  }
  ReLink();
}

Ref<CardData> EndlessPaymentOptionsListModel::TryConstructCard(const Ref<EndlessPaymentOptionListData>& list,
                                                               const Shared<Info>& info,
                                                               bool permanentlyLock) const {
  const auto option = _bank ? As<EndlessPaymentOptionData>(_bank->TryGetOption(info->option_id())) : nullptr;
  if (!option) {
    return {};
  }
  const auto card = Make<CardData>(option, list, info, permanentlyLock);
  card->Update(info, IsPurchased(*info));
  return card;
}

void EndlessPaymentOptionsListModel::ReLink() {
  for (size_t i = 0; i < _cards.size(); ++i) {
    // With 1 taken and 2 and 3 left, 2 waits for nobody and 3 waits for 2, so only 2 is open.
    const bool waits = !_cards[i]->IsComplete() && i > 0 && !_cards[i - 1]->IsComplete();
    _cards[i]->Node.Prev = waits ? _cards[i - 1] : Ref<CardData>();
    _cards[i]->Node.Next = i + 1 < _cards.size() ? _cards[i + 1] : Ref<CardData>();
  }
}

EndlessPaymentOptionsListModel::Cards EndlessPaymentOptionsListModel::GetCards() const {
  Cards left;
  std::ranges::copy_if(_cards, std::back_inserter(left),
                       [](const auto& card) { return !card->IsComplete(); });
  return left;
}

EndlessPaymentOptionsListModel::Cards EndlessPaymentOptionsListModel::GetCardForDisplay() const {
  Cards left = GetCards();
  if (left.size() >= _minDisplayOptionCount) {
    left.resize(_minDisplayOptionCount);
    return left;
  }
  // When too few are left, taken ones fill the front. Of six cards with the last three left and
  // room for four, 3 to 6 are shown, and 3 is seen as taken.
  return {_cards.end() - static_cast<ptrdiff_t>(std::min(_cards.size(), _minDisplayOptionCount)),
          _cards.end()};
}

Ref<CardData> EndlessPaymentOptionsListModel::TryGetCard(const bank::BankOptionData& option) const {
  auto found = std::ranges::find_if(_cards, [&](const auto& card) { return card->Option.Get() == &option; });
  const auto* own = dynamic_cast<const EndlessPaymentOptionData*>(&option);
  // A payment for 7 may succeed when 107 already stands in its place; card 107 is then the one
  // that was bought. Zero means that there is no cheaper option to look for.
  if (found == _cards.end() && own && own->OptionDic->discount_option_id()) {
    // It was being paid for when the last chance came.
    found = std::ranges::find(_cards, own->OptionDic->discount_option_id(),
                              [](const auto& card) { return card->Option->OptionId(); });
  }
  return found == _cards.end() ? Ref<CardData>() : *found;
}

void EndlessPaymentOptionsListModel::SetIsDiscountEnabled(bool isEnabled) {
  if (std::exchange(_isDiscountEnabled, isEnabled) == isEnabled) {
    return;
  }
  if (isEnabled) {
    ShowCheaperCards();
  } else {
    // The dearer cards aren't put back: an empty answer takes the place of the last one, and the
    // cards are built from that.
    SetInfo(Answer());
  }
}

void EndlessPaymentOptionsListModel::ShowCheaperCards() {
  // A card for which the answer has no cheaper option drops out. One that was taken stays taken,
  // since IsPurchased() looks at the dearer option too.
  for (const Cards before = std::exchange(_cards, {}); const auto& card : before) {
    const auto info = FindInfo(card->Option->OptionDic->discount_option_id());
    if (const auto cheaper = info ? TryConstructCard(card->List, info, card->PermanentlyLock) : nullptr) {
      _cards.push_back(cheaper);
    }
  }
  ReLink();
}
