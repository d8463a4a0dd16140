/*
 * Runs the portals feature: builds it, keeps the points payer in step with the balance, plays the
 * gate's sound and opens the windows. Portal events drive the balance and the sound, while
 * ShowWindow is reached from the isle or after a portal fight. GetConfig and GetMonster give an
 * empty result when there is nothing to tell.
 */
#include "competition/portals/Portals.h"

#include "competition/portals/PortalsDialogs.h"
#include "competition/portals/PortalsWindow.h"
#include "data/player/UserData.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/Completed.h"
#include "net/services/ServiceFactory.h"
#include "protocol/ModPortal.pb.h"
#include "session/audio/IGameAudio.h"
#include "session/isles/IsleOpeners.h"
#include "session/isles/UserIsle.h"
#include "session/managers/AudioManager.h"
#include "session/user/UserManager.h"
#include "ui/windows/PopupController.h"

namespace {

const bool IS_KNOWN = GameManagers::Add<PortalsManager, Portals>("PortalsManager");

const bool IS_OPENED = IsleOpeners::Add(ISLE_PORTAL, [](const Ref<world::UserIsle>& isle) {
  isle->Model()->Game()->Get<Portals>()->ShowPortalsWindow();
});

}  // namespace

void Portals::Start() {
  _feature.Build(Make<PortalsModel>(Game()->Get<UserManager>()->User(), Game()),
                 ServiceFactory::GetService<PortalsService>());
  // Made before the listeners are added, since HandleBalance uses the payer without a check.
  _payer = Make<PointsPayer>(MoneyType::PORTAL_POINTS, Callback<void()>(this, &Portals::TellLack));
  for (const auto event : {&PortalsEvents::PortalInfoReceivedEvent, &PortalsEvents::UserRegisteredEvent,
                           &PortalsEvents::UserInfoChangedEvent, &PortalsEvents::PortalStateChangedEvent}) {
    Listen(Events(), event, {this, &Portals::HandleBalance});
  }
  Listen(Events(), &PortalsEvents::PortalStateChangedEvent, {this, &Portals::HandleState});
  // Set up before Run, so that an InitEvent raised while it runs still reports the manager ready.
  ReadyAt(Events(), &PortalsEvents::InitEvent);
  Controller()->Run();
}

void Portals::End() {
  _feature.End();
  // The field is emptied first, so a second End finds no payer to dispose of.
  if (const auto payer = std::exchange(_payer, {})) {
    payer->Dispose();
  }
}

void Portals::HandleBalance() {
  _payer->SetIcon(Model()->CurrencyIcon());
  _payer->SetBalance(Model()->Balance());
}

void Portals::HandleState() {
  const auto audio = Game()->Get<AudioManager>()->GameAudio();
  // A state change that leaves no portal stays silent.
  if (audio && Model()->HasPortal()) {
    audio->PlaySound(Sounds::GATE_OPEN);
  }
}

void Portals::TellLack() {
  IApp::Instance().PopupController().Show<NotEnoughPortalsScoreWindow>(
      Make<NotEnoughPortalsScoreWindowArgs>(*Model()));
}

Row<protocol::dic::PortalDic> Portals::GetConfig() const {
  return Model() ? Model()->CurrentPortalDic() : Row<protocol::dic::PortalDic>();
}

void Portals::ShowPortalsWindow() { ShowWindow(PortalsTargets::None, WindowOpenReasonSource::DefaultSource); }

void Portals::ShowWindow(PortalsTargets target, WindowOpenReasonSource source) {
  // Without a portal or its config the call passes silently and no window opens.
  if (Model() && Model()->HasPortal() && GetConfig()) {
    IApp::Instance().PopupController().Show<PortalsWindow>(Make<PortalsWindowArgs>(target, source));
  }
}

Task<Ref<PortalMonsterData>> Portals::GetMonster() {
  const auto request = Controller()->GetCurrentMonster();
  // The answer is read only once the request has completed, and a negative code counts as failure.
  // The model is tested after the wait, as End may have come meanwhile.
  const bool isTold = co_await Completed(request) && request->Result()->error_code() >= 0;
  co_return isTold&& Model() ? Model()->Monster() : Ref<PortalMonsterData>();
}
