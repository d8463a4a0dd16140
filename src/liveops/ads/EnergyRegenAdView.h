#pragma once

#include "ui/states/ComponentWithStates.h"
#include "views/ads/AdOfferView.h"

class Text;
namespace protocol::consts {
enum Resources : int;
}

enum class AdOfferState { Default, AdWatched };

/// A card with a film on offer. It stays out of sight until there is one, and thanks whoever has seen it.
class AdOfferCard : public AdOfferView {
 protected:
  void ShowAvailable(bool isAvailable) override { GetObject().SetActive(isAvailable); }
  void HandleRewarded() override { _states.Show(AdOfferState::AdWatched); }

 private:
  AuthoredStates<AdOfferState> _states{"_states"};
};

/// Where energy is missing: the film that refills it.
class EnergyRegenAdView final : public AdOfferCard {
 public:
  static constexpr const char* TEMPLATE_PATH = "Prefabs/UI/Ad/EnergyRegenAdView";

  /// `resource`: what the player has run out of.
  void Init(protocol::consts::Resources resource);

 private:
  Authored<Text> _messageTextField{"_messageTextField"};
};
