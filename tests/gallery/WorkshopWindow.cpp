#include "tests/gallery/WorkshopWindow.h"

#include "engine/io/WholeFile.h"
#include "engine/scene/Templates.h"
#include "framework/app/IApp.h"
#include "tests/gallery/OpenWorkshop.h"
#include "ui/windows/PopupController.h"

namespace samples {

// A window may host a feature like this; one that lives as long as the game has a manager instead, which
// does the same in its `Init` and `Deinit`.
void WorkshopWindow::OnShow(BaseWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  const auto model = Make<WorkshopModel>(nullptr);
  const auto events = Make<WorkshopEvents>();
  _controller = Make<WorkshopController>(model, events);
  _mediator = Make<WorkshopWindowMediator>(this, model, events, _controller);
  _controller->Run();
}

void WorkshopWindow::OnClose() {
  _mediator->Dispose();
  _controller->End();
  ClosableBaseWindow::OnClose();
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
