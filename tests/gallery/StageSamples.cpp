/*
 * Shows windows, menus, toasts and tooltips on a real application canvas, one scene for each value
 * of an authored enum. StageSample builds the app first, since each scene reaches its controllers
 * through it, and many scenes put the guests window underneath as a background. GuestMenu and Spot
 * are the small pieces that the menu and tooltip scenes need to have something to show.
 * LoadingSample stands apart and needs no app, just a copy of the preloader's view.
 */
#include "data/cost/Money.h"
#include "engine/io/Assets.h"
#include "engine/io/WholeFile.h"
#include "framework/config/ResourcesConfigPaths.h"
#include "net/latency/LowResponseAbilityMonitor.h"
#include "player/nick/ExistNickResolverWindow.h"
#include "protocol/ConstsResources.pb.h"
#include "tests/gallery/GuestsWindow.h"
#include "tests/gallery/OpenWorkshop.h"
#include "tests/ui/InterfaceApp.h"
#include "ui/canvas/ConfirmationMessage.h"
#include "ui/canvas/ContextMenu.h"
#include "ui/canvas/InformerView.h"
#include "ui/preloader/PreloaderView.h"
#include "ui/tooltips/TextToolTip.h"
#include "ui/windows/IntegerValuePickerWindow.h"
#include "ui/windows/PopupController.h"
#include "views/dialogs/NotEnoughResourcesWindow.h"

// What stands on the application's own canvas, opened as the game opens it.
namespace samples {

class GuestMenu final : public Component, public IContextMenu<std::string> {
 public:
  // The data of the menu is a plain name, so showing it for another guest means no more than
  // replacing the text.
  void Show(const std::string& name) override { _name->SetText(name); }
  Vector2 MenuSize() const override { return {360, 360}; }
  SceneObject& MenuObject() override { return GetObject(); }

 private:
  Authored<Text> _name{"_name"};
};

/// Something to explain at a point of the screen.
class Spot final : public Component, public IToolTipSource, public IToolTipDataProvider {
 public:
  // The spot is its own data provider, so the tooltip's place and its text come from the same
  // object.
  IToolTipDataProvider& ToolTipDataProvider() override { return *this; }
  // The tooltip starts from the middle of the spot, wherever the layout has put it.
  Vector2 GetStartPosition() const override { return GetRect().WorldRect().Center(); }
  Ref<BaseToolTipData> GetData() override {
    return Make<ToolTipData<std::string>>(
        BaseToolTipData::DEFAULT_ID,
        "Restores 100 energy at once. May be drunk in battle, but only on your own turn.");
  }
};

class StageSample final : public Component {
 public:
  enum class Scene {
    GUESTS,
    WINDOWS,
    WORKSHOP,
    DIALOG,
    NICK_TAKEN,
    ALERT,
    NOT_ENOUGH,
    PICKER,
    MENU,
    TOOLTIPS,
    CONFIRMATION,
    WEAK_CONNECTION
  };

  // Each case ends in a return, so a scene shows what its own case opens and nothing of the next
  // one.
  void Start() override {
    _app = std::make_unique<InterfaceApp>();
    switch (_scene) {
      case Scene::GUESTS:
        ShowGuestsWindow();
        return;
      case Scene::WINDOWS:
        return ShowWindows();
      case Scene::WORKSHOP:
        // Kept in a member, because the answer is given after the window has opened and the
        // workshop has to last until OnDestroy.
        _workshop = std::make_unique<OpenWorkshop>();
        _workshop->Answer<ProtoGetUserCraftSlotsInfoAns>({{1, 65}, {20, 7200}, {3, 93'000}});
        return;
      case Scene::DIALOG:
        return ShowDialog();
      case Scene::NICK_TAKEN:
        ShowGuestsWindow();
        // The guests window is opened first so that the question about the nick lies over it.
        ExistNickResolverWindow::Show("Starbeard",
                                      {"Starbeard the Bold", "Old Starbeard", "Starbeard of Dawn"}, {});
        return;
      case Scene::ALERT: {
        const auto args = Make<AlertArgs>();
        args->Description = "The server will restart in ten minutes. Finish your duel, the isle will wait.";
        Alert::Show(args);
        return;
      }
      case Scene::NOT_ENOUGH:
        _app->PopupController().Show<NotEnoughResourcesWindow>(
            Make<NotEnoughResourcesWindowArgs>(protocol::consts::ENERGY));
        return;
      case Scene::PICKER:
        return ShowPicker();
      case Scene::MENU:
        ShowGuestsWindow();
        // The template has to be defined before the controller is asked for the menu. If the file
        // cannot be read, an empty text is defined in its place.
        Templates::Get().Define("Prefabs/UI/ContextMenu/UsersContextMenu",
                                WholeFile::Read("tests/gallery/GuestMenu.xml").value_or(""));
        _app->ContextMenuController().Show<GuestMenu>(ContextMenuId::Users, "Thessaly", {300, 260});
        return;
      case Scene::TOOLTIPS:
        return ShowToolTips();
      case Scene::CONFIRMATION:
        ShowGuestsWindow();
        _app->ConfirmationMessageController().Show("The basket is on its way");
        return;
      case Scene::WEAK_CONNECTION:
        // The status is set on the informer directly, so the warning shows without any real delay
        // on a connection.
        _app->AppCanvas().InformerView().LowNetworkResponseAbilityInformer().SetStatus(
            ResponseAbilityStatus::Critical);
        _app->AppCanvas().InformerView().NetworkResponseTimeExceeded().SetActive(true);
        return;
    }
  }
  void OnDestroy() override {
    // The workshop goes first, while the canvas that carries its window still exists; the app is
    // released after its canvas.
    _workshop.reset();
    _app->AppCanvas().GetObject().Destroy();
    _app.reset();
  }

 private:
  // Opens three windows on top of each other and then three toasts, to see how they stack. The
  // calls run from the back to the front, so changing their order changes the picture.
  void ShowWindows() {
    ShowGuestsWindow();
    ShowPicker();
    DialogWindow::Show("A gift", "Send Ysolde a basket of fruit from your tree? She was here just now.");
    ShowToast(ToastTheme::Building, "🏟️", "The arena has reached level 7.");
    ShowToast(ToastTheme::Medal, "🏅", "You have won the medal of the eastern gate.");
    // The long text tests wrapping, and this call gives no icon, unlike the two toasts before it.
    _app->ToastController().Show(ToastTheme::Info,
                                 "Your isle has a new guest. She has brought a basket of fruit and would "
                                 "like to see the garden, the arena and the cave.");
  }
  // Builds the icon without a parent, since it is the toast that takes it in. The size is set here
  // because a fresh object has no layout from a template to take it from.
  void ShowToast(ToastTheme theme, std::string_view picture, const char* message) {
    const auto icon = SceneObject::NewDetached("Icon");
    icon->GetRect().SetSize({50, 50});
    icon->Add<Picture>()->SetName(picture);
    _app->ToastController().Show(ToastData::Create(theme, message, icon));
  }
  static void ShowPicker() {
    const auto args = Make<IntegerValuePickerWindowArgs>();
    args->Title = "How many?";
    args->Description = "Choose how many flasks to brew.";
    args->Values = {1, 2, 5, 10, 25, 50};
    // One of the values above, so that the picker opens with a choice from its own list.
    args->SelectedValue = 5;
    IntegerValuePickerWindow::Show(args);
  }
  static void ShowDialog() {
    const auto args = Make<DialogWindowArgs>();
    // The price is held as a shared constant, which is the form that PriceHolder takes.
    const auto price = std::make_shared<const Money>(Money::FromResource(MoneyType::DIAMONDS, 30));
    args->Title = "The chat is closed";
    args->Description = "You may write again tomorrow, or buy yourself free.";
    // Three buttons cover the variants: the default colour, a colour of its own, and a colour
    // together with a price.
    args->Buttons = {
        {.Label = "Wait"},
        {.Label = "Object", .ColorOfButton = DialogButtonsConfig::RED},
        {.Label = "Pay", .ColorOfButton = DialogButtonsConfig::GREEN, .Price = PriceHolder{price, {}}}};
    DialogWindow::Show(args);
  }
  /// One at a time in the game; here each has a controller of its own.
  void ShowToolTips() {
    // The app's own controller serves as the pattern and is not shown itself. Each spot gets a
    // copy on the top layer, so that one tooltip does not replace another.
    const SceneObject& controller = _app->AppCanvas().ToolTipController().GetObject();
    for (const auto& spot : GetObject().AllBelow<Spot>()) {
      const auto own = controller.Copy(&_app->TopLayer())->Get<::ToolTipController>();
      own->Show(*spot);
      own->Show(*spot);
    }
  }

  Authored<Scene> _scene{"_scene"};
  std::unique_ptr<InterfaceApp> _app;
  std::unique_ptr<OpenWorkshop> _workshop;
};

/// The loading screen on its way.
class LoadingSample final : public Component {
 public:
  void Start() override {
    // Takes just the view out of the preloader scene, so the rest of that scene is not copied and
    // does not start loading.
    const auto view = Templates::Get().FindObject("Scenes/Preloader")->Find("view")->Copy(&GetObject());
    view->Get<PreloaderView>()->SetInfo(
        {.UserId = 204417,
         .BuildInfo = Assets::Get().Settings<AppBuildInfo>(ResourcesConfigPaths::AppBuildInfo)});
    // Stops the bar at 40 percent, so that both its filled and its empty part are seen.
    view->Get<PreloaderView>()->SetProgress(0.4f);
  }
};

}  // namespace samples

COMPONENT(samples::GuestMenu);
COMPONENT(samples::Spot);
COMPONENT(samples::StageSample);
COMPONENT(samples::LoadingSample);
