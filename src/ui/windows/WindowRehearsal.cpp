#include "ui/windows/WindowRehearsal.h"

#include <set>

#include "engine/Log.h"
#include "engine/scene/Templates.h"
#include "engine/Time.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Canvases.h"
#include "engine/ui/Graphic.h"
#include "framework/app/IApp.h"
#include "ui/windows/PopupController.h"

namespace {

/// Of a frame, in seconds.
constexpr double SHARE = 0.002;

/// A window's template, and those of its rows and pages.
void Collect(const Ref<SceneObject>& original, std::set<const SceneObject*>& known,
             std::vector<Ref<SceneObject>>& templates) {
  if (!original || !known.insert(original.Get()).second) {
    return;
  }
  templates.push_back(original);
  for (const auto& component : original->AllBelow<Component>(true)) {
    for (auto* field = component->AuthoredFields(); field; field = field->Next()) {
      if (field->Kind() == detail::FieldKind::TEMPLATE) {
        for (const auto& other : field->Objects()) {
          Collect(other, known, templates);
        }
      }
    }
  }
}

/// Goes on in the next frame if this one has given its share since `begin`.
Task<> ShareFrame(double& begin) {
  if (Time::SinceStart() - begin > SHARE) {
    co_await NextFrame();
    begin = Time::SinceStart();
  }
}

}  // namespace

Task<> RehearseWindows(std::vector<std::string> windowIds) {
  for (const std::string& windowId : windowIds) {
    co_await NextFrame();
    double begin = Time::SinceStart();
    std::set<const SceneObject*> known;
    std::vector<Ref<SceneObject>> templates;
    Collect(Templates::Get().FindObject(windowId), known, templates);
    for (const auto& original : templates) {
      co_await ShareFrame(begin);
      // What a copy has measured stays there for the next one.
      const Ref<SceneObject> copy = original->Copy(nullptr);
      for (const auto& graphic : copy->AllBelow<Graphic>(true)) {
        co_await ShareFrame(begin);
        Guarded([&] { graphic->PreferredWidth(); });
      }
      // Rows are as large as their content needs.
      const Ref<Canvas> canvas = Canvas::Of(IApp::Instance().PopupController().GetObject());
      Canvases::Get().Expect(copy, *canvas,
                             original == templates.front() ? canvas->GetRect().Size() : Vector2());
    }
  }
}
