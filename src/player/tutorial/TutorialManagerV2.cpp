/*
 * Registers the manager that owns the first session and answers for its user and isles. Start
 * builds model, controller and mediator and runs the controller; the scene then hands in its views
 * through SetView and SetCombatView. The getters also work before the model is built and then give
 * empty results.
 */
#include "combat/scene/AbstractCombatView.h"
#include "combat/tutorial/TutorialCombat.h"
#include "data/caches/UserCacheBasicInfo.h"
#include "data/login/AuthData.h"
#include "data/player/ProtoCastExt.h"
#include "data/player/UserData.h"
#include "framework/app/Feature.h"
#include "framework/app/Game.h"
#include "framework/app/GameManagers.h"
#include "net/services/ServiceFactory.h"
#include "net/services/TutorialService.h"
#include "player/tutorial/TutorialViewMediator.h"
#include "protocol/Common.pb.h"
#include "protocol/ModTutorial.pb.h"
#include "protocol/ModWorld.pb.h"
#include "session/managers/ITutorialManager.h"
#include "ui/dev/DevMenuCalls.h"

namespace {

class TutorialManagerV2 final : public GameManager, public ITutorialManager {
 public:
  using GameManager::GameManager;

  void SetView(const Ref<Component>& view) override {
    const auto scene = As<TutorialView>(view);
    // A null view is passed on to the mediator; only a component of another type throws.
    if (view && !scene) {
      throw std::bad_cast();
    }
    _mediator->SetView(scene);
  }
  void SetCombatView(const Ref<OneOnOneCombatView>& view) override {
    // Combat() is empty until the script's StartCombat step, so this must not be called earlier.
    _feature.Controller->Combat()->SetView(view);
  }

  Ref<UserData> GetUser() const override { return _feature.Model ? _feature.Model->User() : Ref<UserData>(); }
  const Isles& GetIsles() const override {
    const auto answer = _feature.Model ? _feature.Model->IsleAns : nullptr;
    // The result is a reference, so the empty case needs an object that outlives the call. The
    // other one holds only as long as the model keeps its answer; Dispose drops it.
    return answer ? answer->isle_data()
                  : protocol::world::ProtoGetUserIsleInfoAns::default_instance().isle_data();
  }
  void CreateUser(IUserInfoWrapper& cache) override {
    const auto answer = _feature.Model->UserAns;
    const auto info = std::make_shared<protocol::UserInfo>();
    if (answer) {
      *info = ProtoCastExt::ToUserInfo(answer->user_info());
    }
    // The id comes from the login, so the user has one even when the server gave no answer about
    // him.
    info->set_user_id(Game()->Login().AuthData()->UserId);
    const auto user = cache.GetData(Shared<protocol::UserInfo>(info));
    user->SetMoney(answer ? answer->balance() : protocol::ResourceSet());
    _feature.Model->SetUser(user);
  }
  bool NeedsServer() const override { return !_feature.Controller || _feature.Controller->NeedsServer(); }

 private:
  void Start() override {
    _feature.Build(Make<TutorialModel>(Game()), ServiceFactory::GetService<TutorialService>());
    _mediator = Make<TutorialViewMediator>(_feature.Model, _feature.Events, _feature.Controller);
    // Must precede Run, or an early InitEvent could be missed.
    ReadyAt(_feature.Events, &TutorialEvents::InitEvent);
    _feature.Controller->Run();
  }
  void End() override {
    // The mediator goes first, as it works with the feature's model, events and controller.
    if (const auto mediator = std::exchange(_mediator, {})) {
      mediator->Dispose();
    }
    _feature.End();
  }

  Feature<TutorialModel, TutorialEvents, TutorialController> _feature;
  Ref<TutorialViewMediator> _mediator;
};

const bool IS_KNOWN = GameManagers::Add<ITutorialManager, TutorialManagerV2>("TutorialManagerV2");

const bool IS_TOLD(DevMenuCalls::Get().TutorialUserId = []() -> std::optional<std::string> {
  const auto tutorial = Game::Find<ITutorialManager>();
  if (!tutorial) {
    return std::nullopt;
  }
  const auto user = tutorial->GetUser();
  // An empty text means a tutorial without a user yet, nullopt that there is no tutorial.
  return user ? std::to_string(user->UserId()) : "";
});

}  // namespace
