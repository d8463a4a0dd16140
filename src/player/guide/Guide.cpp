/*
 * Connects the guide with the rest of the game. Static initializers register Guide as the
 * GuideManager and hand plain functions to GuideTargets and DevMenuCalls, whose callers then need
 * not know this class. Those functions look the guide up through OfGame on each call, so they can
 * be set before a game exists. Start builds the feature, and runs its controller only if hints are
 * switched on.
 */
#include "player/guide/Guide.h"

#include "data/player/UserSettings.h"
#include "data/tables/DictExt.h"
#include "data/tables/IDictProvider.h"
#include "engine/io/Preferences.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "framework/app/IApp.h"
#include "player/guide/GuideControlWindow.h"
#include "session/user/UserManager.h"
#include "ui/dev/DevMenuCalls.h"
#include "ui/guide/GuideTargets.h"
#include "ui/windows/PopupController.h"

namespace guide {

namespace {

const bool IS_KNOWN = GameManagers::Add<GuideManager, Guide>("GuideManager");

// Holds the opposite of IsOn: 0 means hints are on, 1 means they are off.
constexpr const char* IS_OFF = "guide_is_off";

bool IsWanted(const std::string& id, const std::vector<int64_t>& values) {
  const auto guide = Guide::OfGame();
  return guide && guide->Model()->IsWanted(id, values);
}

bool HasTarget() {
  const auto guide = Guide::OfGame();
  return guide && guide->HasTarget();
}

// Climbs from the target through its parents, so the answer is yes for the target itself and for
// whatever contains it. Without a target the climb starts at null and the answer is no.
bool PointsInto(const SceneObject& object) {
  const SceneObject* at =
      HasTarget() ? &Guide::OfGame()->Model()->Current.Target->GetComponent().GetObject() : nullptr;
  while (at && at != &object) {
    at = at->Parent();
  }
  return at != nullptr;
}

bool IsTransparent() {
  return HasTarget() && Guide::OfGame()->Model()->Current.Config->Layout().TargetPointer.OverlapType ==
                            OverlapType::TRANSPARENT;
}

bool IsEditorOn() {
  const auto guide = Guide::OfGame();
  return guide && guide->Controller()->DevEditorToolEnabled();
}

void EnableEditor(bool isOn) {
  if (const auto guide = Guide::OfGame()) {
    guide->Controller()->DevEditorToolEnable(isOn);
  }
}

// The array exists for its initializers: each one assigns a function, and the conversion to bool
// only gives the element a value.
const bool ARE_DONE[] = {
    bool(GuideTargets::Get().IsWanted = IsWanted),
    bool(GuideTargets::Get().HasTarget = HasTarget),
    bool(GuideTargets::Get().PointsInto = PointsInto),
    bool(GuideTargets::Get().IsTransparent = IsTransparent),
    bool(DevMenuCalls::Get().IsStepEditorOn = IsEditorOn),
    bool(DevMenuCalls::Get().DevEditorToolEnable = EnableEditor),
};

}  // namespace

// A guide whose feature isn't built yet has no controller and counts as none, so callers may use
// Model() and Controller() unchecked.
Ref<Guide> Guide::OfGame() {
  const auto guide = As<Guide>(Game::Find<GuideManager>());
  return guide && guide->Controller() ? guide : nullptr;
}

void Guide::Start() {
  const Dicts dicts = Game()->Get<IDictProvider>()->D();
  _feature.Build(Make<GuideModel>(Game()->Get<UserManager>()->User(), dicts,
                                  DictExt::GetBoolParameter(dicts, "enable_tutorial_steps"),
                                  Game()->Get<IUserSettings>()));
  // With hints off, the model and controller still exist, so SwitchOn can run them later.
  if (IsOn()) {
    _feature.Controller->Run();
  }
  ReportReady();
}

bool Guide::IsOn() { return Preferences::Get().GetInt(IS_OFF) == 0; }

void Guide::SwitchOn(bool isOn) {
  // Keeps the controller from being run or stopped twice in a row.
  if (isOn == IsOn()) {
    return;
  }
  Preferences::Get().SetInt(IS_OFF, isOn ? 0 : 1);
  Preferences::Get().Save();
  isOn ? Controller()->Run() : Controller()->Stop();
}

void Guide::ShowControlWindow() {
  auto& windows = IApp::Instance().PopupController();
  // A window that is already open is brought forward instead of opening a second one.
  if (const auto open = windows.GetLastWindow<GuideControlWindow>()) {
    windows.BringWindowToFront(*open);
  } else {
    windows.Show<GuideControlWindow>(Make<GuideControlWindowArgs>());
  }
}

}  // namespace guide
