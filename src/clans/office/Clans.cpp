/*
 * Runs the player's clan for the session and opens the windows about clans. Start builds the model
 * and then the controller that works on it; End takes the controller down before the base class
 * ends. Most window methods gather arguments and hand them to the popups, and the buttons call
 * back into this class. Leaving a clan ends with an event, after the player's place, the model and
 * the controller have been brought up to date.
 */
#include "clans/office/Clans.h"

#include "clans/info/ClanInfoDialogWindow.h"
#include "clans/info/ClanInfoWindow.h"
#include "clans/office/ClanOfficeWindow.h"
#include "data/clans/ClanData.h"
#include "data/player/UserData.h"
#include "engine/text/EscapeMarkup.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "net/errors/FeatureCalls.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsRecords.pb.h"
#include "session/isles/WorldModel.h"
#include "session/managers/WorldManager.h"
#include "ui/windows/DialogWindow.h"
#include "ui/windows/PopupController.h"

using GameLocalization::GetValue;

namespace {

// The constant is there for its initialiser, which registers this class as the ClansManager before
// the game starts.
const bool IS_KNOWN = GameManagers::Add<ClansManager, Clans>("ClansManager");

// The manager is looked up at the time of the call, so this can be set before one exists. Without
// one, the call does nothing.
const bool IS_DONE(FeatureCalls::Get().ShowClanTreasury = [](const protocol::ResourceSet& lacking) {
  if (const auto clans = Game::Find<ClansManager>()) {
    clans->OpenClanTreasury(Money::FromResourceSet(lacking));
  }
});

PopupController& Popups() { return IApp::Instance().PopupController(); }

}  // namespace

void Clans::Start() {
  BuildModel();
  _controller = Make<ClansController>(Model(), Events(), Game());
  // Set up before Run, so that an InitEvent raised while the controller starts is not missed.
  ReadyAt(Events(), &ClansEvents::InitEvent);
  _controller->Run();
}

void Clans::End() {
  // The field is emptied first: calls that arrive while the controller stops find none, and a
  // second End skips this part.
  if (const auto controller = std::exchange(_controller, {})) {
    controller->Stop();
    controller->Dispose();
  }
  ClansManager::End();
}

void Clans::UpdateTreasury() { _controller->UpdateClanTreasury(); }
void Clans::AssignClanToUser() { _controller->AssignNewClanToUser(); }

void Clans::DissociateClanFromUser() {
  // Read up front, because the checks below compare it with the player's record and his location
  // before the model lets go of the clan.
  const uint64_t clanId = OwnClanId();
  if (!clanId) {
    return;
  }
  const auto world = Game()->Get<WorldManager>();
  const auto sky = world ? world->Model() : Ref<world::WorldModel>();
  const auto player = Model()->User()->UserInfo();
  // Who has a new clan by now may stay on its isle.
  const bool hasNewClan = player->has_clan_info() && player->clan_info().clan_id() != clanId;
  // Sends the player home if he stands on a clan isle he no longer belongs to. Say he left clan 5
  // and is now in clan 9: on isle 5 he is sent home, on isle 9 he stays. Without a new clan he has
  // to leave whichever clan isle he is on.
  if (sky && sky->CurrentLocationType() == protocol::consts::CLAN_ISLE && sky->CurrentIsle() &&
      (!hasNewClan || sky->GetCurrentLocationId() == clanId)) {
    world->GoHome();
    // Questions about its buildings, too.
    Popups().CloseAll(WindowCloseReason::outside);
  }
  // Model and controller come before the event, so that listeners already find the player without
  // this clan.
  Model()->DissociateClanFromUser();
  _controller->DissociateClanFromUser();
  // Windows about his clan close themselves then.
  Events()->UserClanStatusChangedEvent();
}

// Windows

void Clans::ShowClanOfficeWindow() {
  // Who has a clan sees that clan instead of the office, which is for players without one.
  if (const uint64_t clanId = OwnClanId()) {
    ShowClanInfoWindow(clanId, Tab::INFO);
  } else {
    Popups().Show<ClanOfficeWindow>(Make<ClanOfficeWindowArgs>());
  }
}

void Clans::ShowClanInfoWindow(uint64_t clanId, Tab tab) {
  const auto args = Make<ClanInfoWindowArgs>(clanId, _controller);
  args->TabToOpen = tab;
  Popups().Show<ClanInfoWindow>(args);
}

void Clans::OpenClanTreasury(const Money& lacking) {
  const auto args = Make<ClanInfoWindowArgs>(OwnClanId(), _controller);
  args->TabToOpen = Tab::TREASURY;
  // Tells the window what the player was short of when he was sent to the treasury.
  args->DeficientResources = lacking;
  Popups().Show<ClanInfoWindow>(args);
}

void Clans::ShowClanInfoPopupWindow(const Ref<world::ClanData>& clan) {
  const auto args = Make<ClanInfoDialogWindowArgs>();
  args->ClanData = clan;
  args->Title = GetValue("CLANS/OFFICE/CLAN_INFORMATION");
  args->Description.clear();
  // The clan is bound to both buttons, so it stays alive as long as the window can call them.
  args->Buttons = {{.Label = GetValue("MISC/ZIGGURATE"), .ButtonCallback = {this, &Clans::GoToClan, clan}},
                   {.Label = GetValue("INFORMATION"), .ButtonCallback = {this, &Clans::ShowInfoOf, clan}}};
  Popups().Show<ClanInfoDialogWindow>(args);
}
void Clans::GoToClan(const Ref<world::ClanData>& clan) {
  Game()->Get<WorldManager>()->GoToClanIsleById(clan->ClanId());
  Popups().CloseAll(WindowCloseReason::button);
}
void Clans::ShowInfoOf(const Ref<world::ClanData>& clan) { ShowClanInfoWindow(clan->ClanId(), Tab::INFO); }

void Clans::ShowKickMemberConfirmationWindow(const Ref<UserData>& member) {
  // While this member is already being expelled, the question is not asked a second time.
  if (_controller && _controller->IsKicking(*member)) {
    return;
  }
  const auto args = Make<DialogWindowArgs>();
  args->Title = GetValue("MISC/CONFIRMATION_WINDOW");
  // The nick is escaped before it goes into the text, so that markup in it is not applied.
  args->Description = StringExt::Replacer(GetValue("CLANS/OFFICE/KICK_MEMBER_CONFIRMATION"),
                                          {{"nick", EscapeMarkup(member->Nick())}});
  args->Buttons = {{.Label = GetValue("CLANS/OFFICE/EXPEL"),
                    .ColorOfButton = DialogButtonsConfig::RED,
                    .ButtonCallback = {this, &Clans::KickMember, member}},
                   {.Label = DialogWindow::CANCEL_LABEL()}};
  DialogWindow::Show(args);
}
void Clans::KickMember(const Ref<UserData>& member) {
  // Asked again here, because the session may have ended while the question was open, and End
  // empties the field.
  if (_controller) {
    _controller->KickMember(member);
  }
}
