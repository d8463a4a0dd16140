/*
 * Adds a film card to the window for missing resources. A callback copies the card's template into
 * the window's cards, and Init fills in the message and begins the offer for the missing resource.
 */
#include "liveops/ads/EnergyRegenAdView.h"

#include "data/cost/ResourceSetExt.h"
#include "engine/scene/Templates.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"
#include "framework/text/StringExt.h"
#include "liveops/ads/EnergyRegenAdPlacement.h"
#include "protocol/Common.pb.h"
#include "protocol/ConstsResources.pb.h"
#include "protocol/ModServices.pb.h"
#include "session/ads/AdPlacements.h"
#include "views/dialogs/NotEnoughResourcesWindow.h"

using ads::EnergyRegenAdPlacementManager;

namespace {

const NotEnoughResourcesWindow::Offer FILM([](protocol::consts::Resources resource, SceneObject& cards) {
  const auto view =
      CopyOf(Templates::Get().Find<EnergyRegenAdView>(EnergyRegenAdView::TEMPLATE_PATH), &cards);
  // Moves the film ahead of the cards that are already there.
  view->GetObject().SetAsFirstSibling();
  view->Init(resource);
});

}  // namespace

void EnergyRegenAdView::Init(protocol::consts::Resources resource) {
  // The card is made whatever the resource is, so it starts hidden and stays so if the placement
  // isn't found.
  GetObject().SetActive(false);
  const auto placement =
      ads::AdPlacements::Find<EnergyRegenAdPlacementManager>(protocol::services::ENERGY_REGEN_BONUS);
  if (!placement) {
    return;
  }
  const std::string limit = ResourceSetExt::ToLocaleString(placement->Model()->GetEnergyRegenTargetValue());
  _messageTextField->SetText(
      StringExt::Replacer(GameLocalization::GetValue("AD/ENERGY_REGEN/MESSAGE"), {{"energy_limit", limit}}));
  // The resource is what the placement's check takes: it refuses anything but energy.
  BeginOffer(placement, 0, resource);
}

COMPONENT(EnergyRegenAdView);
