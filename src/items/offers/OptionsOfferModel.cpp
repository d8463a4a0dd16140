/*
 * Holds the bank options that a window offers and asks the bank for details where they lack. The
 * model turns ids into options and keeps the valid ones; the controller looks them over when it
 * runs, so the model has to be filled before that.
 */
#include "items/offers/OptionsOfferModel.h"

#include <algorithm>

#include "data/player/UserData.h"
#include "framework/app/IGame.h"
#include "session/bank/BankController.h"
#include "session/managers/BankManager.h"

OptionsOfferModel::OptionsOfferModel(Ref<UserData> user, Ref<IGame> game)
    : AbstractModel(std::move(user)), _game(std::move(game)) {}
OptionsOfferModel::~OptionsOfferModel() = default;

void OptionsOfferModel::Dispose() {
  AbstractModel::Dispose();
  _offers.clear();
  _game = nullptr;
}

void OptionsOfferModel::PopulateOptions(const std::vector<uint32_t>& optionIds) {
  const auto bank = _game->Get<BankManager>()->BankModel();
  _offers.clear();
  for (const uint32_t id : optionIds) {
    // The order of the ids is kept, and an id given twice yields two entries.
    if (const auto option = bank->TryGetOption(id); option && IsValid(*option)) {
      _offers.push_back(option);
    }
  }
}

// Erases every entry equal to the option, not just the first.
void OptionsOfferModel::RemoveOption(const Ref<bank::BankOptionData>& option) { std::erase(_offers, option); }

bool OptionsOfferModel::IsValid(const bank::BankOptionData& option) const {
  return _game->Get<BankManager>()->BankModel()->OptionValidator->IsOptionValid(option);
}

void OptionsOfferController::HandleRun() {
  const auto offers = Model()->Offers();
  // One option without rewards is enough for a request, and a single request serves them all.
  if (std::ranges::any_of(offers, [](const auto& option) { return !option->OptionRewards(); })) {
    Model()->Game()->Get<BankManager>()->BankController()->RequestAvailableOptions();
  }
}
