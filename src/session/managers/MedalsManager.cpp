/*
 * Builds the storage, model, events and controller of the player's medals when a game starts and
 * takes them down when it ends; without a player it only reports itself ready.
 */
#include "session/managers/MedalsManager.h"

#include "session/user/UserManager.h"

void MedalsManager::Start() {
  const auto manager = Game()->Get<UserManager>();
  const auto player = manager ? manager->User() : Ref<UserData>();
  if (!player) {
    ReportReady();
    return;
  }
  _groups = Make<::MedalDicGroupStorage>(*Game()->Get<IDictProvider>());
  _model = Make<MedalsModel>(player, player, _groups);
  _events = Make<MedalsEvents>();
  _controller = Make<MedalsController>(_model, _events);
  // `HandleRun` completes the initialisation of the player's own medals at once, so this has to
  // stand before `Run`.
  ReadyAt(_events, &MedalsEvents::InitEvent);
  _controller->Run();
}

void MedalsManager::End() {
  if (const auto controller = std::exchange(_controller, {})) {
    controller->End();
  }
  _model = nullptr;
  _events = nullptr;
  if (const auto groups = std::exchange(_groups, {})) {
    groups->Dispose();
  }
}

void MedalsManager::ShowOwnMedalInfoWindow(uint32_t medalId) {
  if (const auto medal = _model ? _model->GetMedalData(medalId) : Ref<MedalData>()) {
    ShowMedalInfoWindow(medal, medal->MedalDicGroup()->GetRank(medalId), _controller);
  }
}
