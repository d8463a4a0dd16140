#include "tests/gallery/WorkshopWindow.h"

#include "engine/io/WholeFile.h"
#include "engine/scene/Templates.h"
#include "framework/app/IApp.h"
#include "tests/gallery/OpenWorkshop.h"
#include "ui/windows/PopupController.h"

namespace samples {

// A window may host a feature like this; one that lives as long as the game has a manager instead:
// framework/app/GameManager.h.
void WorkshopWindow::OnShow(BaseWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto model = Make<WorkshopModel>(nullptr);
  const auto events = Make<WorkshopEvents>();
  const auto controller = Own(Make<WorkshopController>(model, events));
  Own(Make<WorkshopWindowMediator>(this, model, events, controller));
  controller->Run();
}

OpenWorkshop::OpenWorkshop() {
  if (!Templates::Get().FindObject(WorkshopWindow::WINDOW_ID)) {
    Templates::Get().Define(WorkshopWindow::WINDOW_ID,
                            WholeFile::Read("tests/gallery/WorkshopWindow.xml").value_or(""));
  }
  window = IApp::Instance().PopupController().Show<WorkshopWindow>(Make<BaseWindowArgs>());
}

}  // namespace samples

COMPONENT(samples::CraftRow);
COMPONENT(samples::CraftList);
COMPONENT(samples::WorkshopWindow);
