/*
 * Turns the switches into JSON and back by way of `Stored`, whose single list of fields serves
 * both directions. The keys are part of the stored text: renaming one loses what players have
 * chosen.
 */
#include "data/player/UserSettings.h"

#include "engine/io/Json.h"

namespace {

struct Stored {
  void Fields(JsonFields& json) {
    json("soundEnabled", sound);
    json("musicEnabled", music);
    json("CombatAnimationsEnabled", combat);
    json("CombatSpellAnimationsEnabled", spells);
    json("WorldMovementAnimationsEnabled", world);
  }

  bool sound = true;
  bool music = true;
  bool combat = true;
  bool spells = true;
  bool world = true;
};

}  // namespace

std::string UserSettings::ToString() const {
  // Filled by position. All members are `bool`, so the compiler wouldn't notice a changed order.
  return ToJson(Stored{SoundEnabled, MusicEnabled, CombatAnimationsEnabled, CombatSpellAnimationsEnabled,
                       WorldMovementAnimationsEnabled});
}

void UserSettings::Read(std::string_view text) {
  // Starts from the defaults, not from the current switches.
  Stored stored;
  FromJson(text, stored);
  SoundEnabled = stored.sound;
  MusicEnabled = stored.music;
  CombatAnimationsEnabled = stored.combat;
  CombatSpellAnimationsEnabled = stored.spells;
  WorldMovementAnimationsEnabled = stored.world;
}
