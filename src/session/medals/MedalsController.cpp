/*
 * Keeps a player's medals in step with the server and buys further ranks. The own list comes from
 * the user data, and server messages then change it; somebody else's is asked of the user cache
 * and only read. Medals that are given, bought or found after a new login pass through `Take`,
 * lost ones through `TakeOff`; both change the model first and raise events afterwards.
 */
#include "session/medals/MedalsController.h"

#include <algorithm>

#include "data/caches/CacheManager.h"
#include "data/player/UserData.h"
#include "data/rows/DicPlayerExt.h"
#include "data/SharedRecords.h"
#include "framework/app/Game.h"
#include "framework/bus/MedalsScope.h"
#include "framework/Completed.h"
#include "framework/Debug.h"
#include "framework/EventBus.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "framework/text/StringUtils.h"
#include "net/errors/BillingErrors.h"
#include "net/errors/ItemErrors.h"
#include "net/services/MainService.h"
#include "net/services/ServiceFactory.h"
#include "net/services/ServicesService.h"
#include "protocol/DicPlayer.pb.h"
#include "protocol/ModMain.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ThingToasts.h"

using protocol::main::MedalInfo;

namespace {

Ref<MainService> Main() { return ServiceFactory::GetService<MainService>(); }

/// Views show that something is being bought until it ends. Whatever way that is, the buyer gets his answer.
class Purchase final {
 public:
  // The count goes up here and comes down in `End`; in between `BuyMedal` refuses another
  // purchase.
  Purchase(Ref<MedalsModel> model, Ref<CompletionSource<bool>> answer)
      : _model(std::move(model)), _answer(std::move(answer)) {
    ++_model->BuyProcessCount;
  }
  Purchase(const Purchase&) = delete;
  ~Purchase() { End(false); }

  // Works once: the first call empties `_model`, so after `End(true)` the destructor's
  // `End(false)` does nothing. The count falls before the answer goes out, so a buyer who wakes
  // can go on to the next rank.
  void End(bool isBought) {
    if (const auto model = std::exchange(_model, {})) {
      --model->BuyProcessCount;
      _answer->Complete(isBought);
    }
  }

 private:
  Ref<MedalsModel> _model;
  const Ref<CompletionSource<bool>> _answer;
};

void ShowToast(const MedalData& data, uint32_t medalId) {
  const auto medal = data.MedalDicGroup()->GetMedalDicById(medalId);
  // A medal that lists don't show gets no toast, nor does one without a row, from which the title
  // is read.
  if (!data.MedalDicGroup()->IsVisible() || !medal->Data()) {
    return;
  }
  const auto text =
      StringExt::Replacer(GameLocalization::GetValue("NEW_MEDAL_TOAST"),
                          {{"title", MedalDicExt::GetTitle(*medal->Data())},
                           {"rank", StringUtils::GetRomanNumber(data.MedalDicGroup()->GetRank(medalId))}});
  ThingToasts::Get().ShowMedal(ToastTheme::Medal, text, medal);
}

}  // namespace

void MedalsController::HandleRun() {
  const auto model = Model();
  if (model->IsOwn()) {
    // The model is filled before `CompleteInit`, so whoever waits for the start finds the medals
    // there.
    model->SetMedals(model->User()->Medals);
    Listen(Main(), &MainService::NewMedalsEvent, {this, &MedalsController::HandleNewMedals});
    Listen(Main(), &MainService::TakeOffMedalsEvent, {this, &MedalsController::HandleTakeOffMedals});
    CompleteInit();
  } else {
    _users = Game::Instance()->Get<CacheManager>()->Users();
    _ownerRequest = _users->GetData({this, &MedalsController::HandleOwner}, {model->User()->UserId()});
  }
}

void MedalsController::HandleStop() {
  // Set only for somebody else's medals; with the own ones there is no request to cancel.
  if (const auto users = std::exchange(_users, {})) {
    users->Cancel(_ownerRequest);
  }
}

void MedalsController::HandleOwner(int64_t, const std::vector<Ref<UserData>>& owners) {
  if (!owners.empty() && owners[0]) {
    Model()->SetMedals(owners[0]->Medals);
    CompleteInit();
  }
}

// What the server gives and takes

void MedalsController::HandleNewMedals(const Shared<protocol::main::ProtoNewMedalsEvt>& message) {
  Take(ShareRecords(message, *message->mutable_medals()));
}

void MedalsController::HandleTakeOffMedals(const Shared<protocol::main::ProtoTakeOffMedalsEvt>& message) {
  std::vector<uint32_t> medalIds;
  for (const auto& medal : message->medals()) {
    medalIds.push_back(medal.medal_id());
  }
  TakeOff(medalIds);
}

void MedalsController::HandleLoggedInAgain() {
  // What was told while the line was lost is missing, and what was bought.
  if (IsInit() && Model()->IsOwn()) {
    AddRequestToken(Main()->GetUserMedals(Model()->User()->UserId()))
        ->AddResultHandler({this, &MedalsController::HandleMedals});
  }
}

// Compares the server's full list with the player's. If he has 1, 2 and 5 and the server names 2,
// 5 and 7, then `gone` is 1 and `fresh` is 7.
void MedalsController::HandleMedals(AnswerToken<protocol::main::ProtoGetUserMedalsAns>& token) {
  const MedalsModel::Infos held = ShareRecords(token.Result(), *token.Result()->mutable_medals());
  MedalsModel::Infos fresh;
  std::ranges::copy_if(held, std::back_inserter(fresh),
                       [this](const auto& medal) { return !Model()->HasMedal(medal->medal_id()); });
  std::vector<uint32_t> gone;
  // The predicate also collects the ids, because `TakeOff` needs them after the records have left
  // the user's list.
  std::erase_if(Model()->User()->Medals, [&](const auto& own) {
    const bool isGone =
        std::ranges::none_of(held, [&](const auto& medal) { return medal->medal_id() == own->medal_id(); });
    if (isGone) {
      gone.push_back(own->medal_id());
    }
    return isGone;
  });
  TakeOff(gone);
  Take(fresh);
}

void MedalsController::Take(const MedalsModel::Infos& medals) {
  // A handler may end the game.
  const auto model = Model();
  const auto events = Events();
  // All medals enter the model before the first event, so a handler sees the whole batch.
  // `areNew[i]` belongs to `medals[i]`: if 3 is held and 3 and 4 come, both raise
  // `MedalChangedEvent`, but only 4 is added.
  std::vector<bool> areNew;
  for (const auto& medal : medals) {
    areNew.push_back(model->AddMedal(medal));
  }
  for (size_t i = 0; i < medals.size(); ++i) {
    // `AddMedal` has already warned of an id that the static data lacks; here it is passed over
    // quietly, without events.
    if (const auto data = model->FindMedalData(medals[i]->medal_id())) {
      events->MedalChangedEvent(data, medals[i]->medal_id());
      if (areNew[i]) {
        HandleMedalAdded(data, medals[i], events);
      }
    }
  }
}

// Static, with the events handed in, so that it needs nothing of a controller that an earlier
// handler may have ended.
void MedalsController::HandleMedalAdded(const Ref<MedalData>& data, const Shared<MedalInfo>& medal,
                                        const Ref<MedalsEvents>& events) {
  ShowToast(*data, medal->medal_id());
  EventBus::Instance().MedalsScope->NewMedalEvent.Publish([&](auto& args) {
    args.MedalData = data;
    args.MedalId = medal->medal_id();
  });
  events->MedalAddedEvent(medal);
}

// As in `Take`, the whole batch is gone from the model before anybody hears of the first one.
void MedalsController::TakeOff(const std::vector<uint32_t>& medalIds) {
  const auto events = Events();
  for (const uint32_t medalId : medalIds) {
    Model()->RemoveMedal(medalId);
  }
  for (const uint32_t medalId : medalIds) {
    events->MedalRemovedEvent(medalId);
  }
}

// Buying

Task<bool> MedalsController::BuyMedal(Ref<MedalData> medal) {
  const auto model = Model();
  if (!model || !model->IsOwn()) {
    Debug::LogError("MedalsController error: try buy medal for other user");
    co_return false;
  }
  const auto next = medal->NextMedal();
  // At the last rank, or while another purchase runs, the answer is false and the server isn't
  // asked.
  if (!next || model->BuyProcessCount > 0) {
    co_return false;
  }
  const auto answer = Make<CompletionSource<bool>>();
  // Runs as a routine of its own; the two are joined only by `answer`, which comes before the
  // purchase has raised its last events.
  Routine::Start(Buy(medal, next, answer));
  co_return co_await answer->Result();
}

Task<> MedalsController::Buy(Ref<MedalData> medal, Ref<MedalDicWrapper> next,
                             Ref<CompletionSource<bool>> answer) {
  // Keeps the controller alive across the wait, as its members are used again afterwards.
  const Ref<MedalsController> alive(this);
  Purchase purchase(Model(), answer);
  // Stopping doesn't cancel it: the medal is paid for.
  const auto request = ServiceFactory::GetService<ServicesService>()->BuyMedal(next->Id());
  const bool isAnswered = co_await Completed(request);
  // The order matters: the result is read only if an answer came, and a disposed controller
  // handles no errors. Leaving here lets the destructor of `purchase` answer false.
  if (!isAnswered || IsDisposed() ||
      ExpectedErrorsHandler::HandleErrorChain(request->Result()->error_code(), ExpectedBillingErrors(),
                                              ExpectedBuyMedalErrors())) {
    co_return;
  }
  // The record is put together from the rank's id and the times in the answer, then takes the same
  // way as a medal that the server gives, toast included.
  const auto bought = std::make_shared<MedalInfo>();
  bought->set_medal_id(next->Id());
  bought->set_backtimer(request->Result()->backtimer());
  bought->set_timestamp(request->Result()->timestamp());
  // Fetched before `Take`, whose handlers may end the game.
  const auto events = Events();
  Take({bought});
  // After `Take`, so that the buyer finds the new rank in the model, and before the events below,
  // whose handlers then see the purchase as ended.
  purchase.End(true);
  EventBus::Instance().MedalsScope->BuyMedalEvent.Publish([&](auto& args) {
    args.MedalData = medal;
    args.MedalId = next->Id();
  });
  events->MedalBuyEvent(bought);
}

Task<> MedalsController::BuyMedal(uint32_t medalId) {
  // The id only finds the medal; what is bought is its `NextMedal`, which needn't be this id. An
  // unknown id buys nothing.
  if (const auto medal = Model() ? Model()->GetMedalData(medalId) : Ref<MedalData>()) {
    const bool isBought = co_await BuyMedal(medal);
    static_cast<void>(isBought);
  }
}
