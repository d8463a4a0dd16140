/*
 * Fills the window with its texts and wires up the offers: one model and one set of events are
 * shared by the controller and the view mediator.
 */
#include "items/offers/OptionsOfferWindow.h"

#include "data/player/UserData.h"
#include "engine/ui/Text.h"
#include "framework/app/Game.h"
#include "items/offers/OptionsOfferView.h"

void OptionsOfferWindow::OnShow(OptionsOfferWindowArgs& args) {
  ClosableBaseWindow::OnShow(args);
  _title->SetText(args.Title);
  _description->SetText(args.Description);
  const auto model = Make<OptionsOfferModel>(args.User, Game::Instance());
  // Must come before Run, which looks through these offers for missing rewards.
  model->PopulateOptions(args.OptionIds);
  const auto events = Make<OptionsOfferEvents>();
  const auto controller = Own(Make<OptionsOfferController>(model, events));
  Own(Make<OptionsOfferViewMediator>(_offers.Get(), model, events, controller));
  controller->Run();
}

COMPONENT(OptionsOfferWindow);
