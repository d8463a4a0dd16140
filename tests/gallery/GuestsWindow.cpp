/*
 * Opens the guests window with nine invented guests. The template is read from its file and
 * defined on the first call; later calls find it by its id and go straight to building the
 * arguments, which are made anew each time.
 */
#include "tests/gallery/GuestsWindow.h"

#include "engine/io/WholeFile.h"
#include "engine/scene/Templates.h"
#include "ui/windows/PopupController.h"

namespace samples {

Ref<GuestsWindow> ShowGuestsWindow() {
  if (!Templates::Get().FindObject(GuestsWindow::WINDOW_ID)) {
    Templates::Get().Define(GuestsWindow::WINDOW_ID,
                            WholeFile::Read("tests/gallery/GuestsWindow.xml").value_or(""));
  }
  const auto args = Make<GuestsWindowArgs>();
  args->Guests = {
      Make<Guest>("🦉", "Ysolde", "just now", true),  Make<Guest>("🐍", "Corvin", "an hour ago"),
      Make<Guest>("🦁", "Thessaly", "this morning"),  Make<Guest>("🐺", "Bramwick", "yesterday"),
      Make<Guest>("🦅", "Isaura", "yesterday", true), Make<Guest>("🐗", "Odran", "on Monday"),
      Make<Guest>("🐉", "Aurelian", "on Monday"),        Make<Guest>("🦌", "Linnea", "last week", true),
      Make<Guest>("🐢", "Marrok", "last week")};
  // The arguments must be of the type that GuestsWindow names as its own, since its OnShow reads
  // the guests from them.
  return IApp::Instance().PopupController().Show<GuestsWindow>(args);
}

}  // namespace samples

COMPONENT(samples::GuestRow);
COMPONENT(samples::GuestList);
COMPONENT(samples::GuestsWindow);
