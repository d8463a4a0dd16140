#pragma once

#include "engine/scene/Authored.h"
#include "engine/ui/PointerHandlers.h"

/// Plays one of the game's sounds, by its name in the static data. Silent without a game.
class PlaySoundComponent : public Component {
 public:
  void Play() const;

 private:
  Authored<std::string> _sound{"_sound", "BUTTON_CLICK_1"};
};

/// At each click on its object: `<Button with="PlaySoundOnClickComponent">`.
class PlaySoundOnClickComponent final : public PlaySoundComponent, public IPointerClickHandler {
 public:
  void OnPointerClick(PointerData&) override;
};

/// Whenever its object appears.
class PlaySoundOnVisibleComponent final : public PlaySoundComponent {
 public:
  void OnEnable() override { Play(); }
};
