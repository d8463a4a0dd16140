/*
 * Loads what a colossus has for sale and carries out a purchase for the clan. Options go from the
 * answer into the model and are then announced. A purchase is first checked by FindRefusal, then
 * waits for an empty slot in the golem's chest, is checked again, and goes to the service through
 * the clan's payer; the answer brings the new count. The flag for making room and the payer's own
 * state keep a second purchase from starting meanwhile.
 */
#include "competition/season/ColossusTreasury.h"

#include <algorithm>

#include "data/cost/Payer.h"
#include "data/items/ArtifactData.h"
#include "data/player/UserData.h"
#include "data/SharedRecords.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "framework/app/Game.h"
#include "framework/locale/GameLocalization.h"
#include "net/errors/BillingErrors.h"
#include "net/services/ColossusService.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModColossus.pb.h"
#include "session/clans/ClansModel.h"
#include "session/inventory/InventoryBaseController.h"
#include "session/managers/ClansManager.h"
#include "session/managers/GolemInventoryManager.h"
#include "ui/windows/DialogWindow.h"

using namespace protocol::colossus;
using ExpectedErrorsHandler::HandleErrorChain;

ColossusTreasuryModel::ColossusTreasuryModel(Ref<ColossusInfoModel> info)
    : AbstractModel(info->User()), _info(std::move(info)) {}
ColossusTreasuryModel::~ColossusTreasuryModel() = default;

void ColossusTreasuryModel::PopulateOptions(const Shared<ProtoGetTreasuryOptionsAns>& answer) {
  const auto dictionaries = Game::Instance()->Get<IDictProvider>();
  // Each answer makes new option objects, so one kept from before is no longer in the list. Buy
  // relies on this.
  _options.clear();
  for (const auto& option : ShareRecords(answer, *answer->mutable_options())) {
    const auto args = Make<TreasuryOptionListElementArgs>();
    args->OptionId = option->option_id();
    // The option goes along with the pointer because the artifact is a part of it.
    args->ArtifactData = ArtifactData::Create({option, option->mutable_artifact()}, User(), *dictionaries);
    args->Price = Money::FromResourceSet(option->price());
    args->SetCount(option->count());
    _options.push_back(args);
  }
}

ColossusTreasuryController::ColossusTreasuryController(Ref<ColossusTreasuryModel> model,
                                                       Ref<ColossusTreasuryEvents> events)
    : AbstractController(std::move(model), std::move(events)),
      _service(ServiceFactory::GetService<ColossusService>()) {}
ColossusTreasuryController::~ColossusTreasuryController() = default;

void ColossusTreasuryController::GetTreasuryOptions() {
  AddRequestToken(_service->GetTreasuryOptions(Model()->Info()->Battle()->ColossusId()))
      ->AddResultHandler({this, &ColossusTreasuryController::HandleOptions});
}
void ColossusTreasuryController::HandleOptions(AnswerToken<ProtoGetTreasuryOptionsAns>& token) {
  // Filled before the event, whose listeners read the options from the model.
  Model()->PopulateOptions(token.Result());
  Events()->TreasuryOptionsRequestedEvent();
}

// The first reason found is the one told: with buying switched off and none left, the player reads
// that buying is off. A clan that holds the colossus and has a golem is needed before the stock
// matters.
const char* ColossusTreasuryController::FindRefusal(const TreasuryOptionListElementArgs& option) const {
  const auto info = Model()->Info();
  if (!DictExt::GetBoolParameter(info->Season()->Dict(), "colossus_treasure_enable_buy")) {
    return "WORLD_AXIS/INFO/BUY_DISABLED_DESCRIPTION";
  }
  const auto& clans = Game::Instance()->Get<ClansManager>()->Model();
  if (!info->User()->ClanData || !info->IsMyColossus() || !clans || !clans->GolemUserData()) {
    return "WORLD_AXIS/INFO/BUY_OPTIONS_ANNOTATION";
  }
  return option.Count() == 0 ? "WORLD_AXIS/INFO/OUT_OF_STOCK" : nullptr;
}

void ColossusTreasuryController::BuyTreasuryOption(const Option& option) {
  if (const char* refusal = FindRefusal(*option)) {
    DialogWindow::Show(GameLocalization::GetValue("WORLD_AXIS/INFO/CANT_BUY_TITLE"),
                       GameLocalization::GetValue(refusal));
  } else if (!_isMakingRoom && !Game::Instance()->Get<ClansManager>()->Payer()->IsPaying()) {
    Routine::Start(Buy(option));
  }
}

// Takes the option by value: the coroutine outlives the call, and a reference to the caller's
// variable could change or dangle while it waits.
Task<> ColossusTreasuryController::Buy(Option option) {
  // Keeps the controller in existence across the wait, so that the flag and IsDisposed can still
  // be reached afterwards.
  const Ref<ColossusTreasuryController> alive(this);
  const auto golem = Game::Instance()->Get<GolemInventoryManager>()->InventoryController();
  if (!golem) {
    co_return;
  }
  _isMakingRoom = true;
  const int32_t slot = co_await golem->MiddlewareActions()->ResolveEmptySlots(1, InvetoryScope::CHEST);
  // Reset before the checks, so that each way out below leaves the next purchase possible.
  _isMakingRoom = false;
  // Much may have changed while the player thought about a larger chest.
  if (slot < 0 || IsDisposed() || std::ranges::count(Model()->GetOptions(), option) == 0 ||
      FindRefusal(*option)) {
    co_return;
  }
  const auto payer = Game::Instance()->Get<ClansManager>()->Payer();
  AddRequestToken(payer->Await(_service->BuyTreasuryItem(option->OptionId)))
      ->AddResultHandler({this, &ColossusTreasuryController::HandleBought, option});
}

void ColossusTreasuryController::HandleBought(AnswerToken<ProtoBuyTreasuryItemAns>& token,
                                              const Option& option) {
  if (!HandleErrorChain(token.Result()->error_code(), ExpectedClanBillingErrors())) {
    // Taken from the answer instead of counting down by one, so it also reflects what others
    // bought. An error leaves the old count.
    option->SetCount(token.Result()->count());
  }
}
