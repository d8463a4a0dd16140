#pragma once

#include "data/tables/Row.h"

namespace protocol::dic {
class AssetDic;
}

/// The names are the keys in the static data.
enum class PlayLists { UNKNOWN, MAIN_THEME, ARENA_COMBAT_THEME, COMBAT_WITH_MONSTER_THEME };

/// The names are the keys in the static data.
enum class Sounds {
  UNKNOWN,
  BUTTON_CLICK_1,
  BUTTON_CLICK_2,
  SET_ITEM_IN_SLOT,
  HIDE_CUR_ISLE,
  SHOW_NEXT_ISLE,
  COMBAT_SHOW_HINT,
  COMBAT_INCOMING_MESSAGE,
  MONSTER_KICK,
  COMBAT_PREPARE_EVEN_COUNT,
  COMBAT_PREPARE_ODD_COUNT,
  COMBAT_PREPARE_END_COUNT,
  COMBAT_START,
  USE_ELIXIR,
  SHOW_SPELL_EFFECT,
  SPELL_AFTER_COOL_DOWN,
  TIMER_TEASER,
  STONE_SWAP,
  STONE_SWAP_NOT,
  STONE_COLLAPSE,
  DROP_STONES,
  ADD_MANA,
  ADD_HEALTH,
  CAVE_SEARCH_ITEM,
  COMBAT_WIN,
  COMBAT_LOSE,
  NO_TURNS,
  BOSS_BLOW,
  BOSS_FALL,
  CLAN_HORN,
  GATE_OPEN,
  LETTER,
  GIFT,
  QUEST_DONE,
  COINS,
  JACKPOT,
  WHEELS_TURN,
  WHEEL_STOP,
  CHAT_MESSAGE,
  CHAT_PRIVATE_MESSAGE,
};

/// What a fight needs of the game's sound.
class IGameAudio {
 public:
  virtual void PlayMusic(PlayLists playList) = 0;
  virtual void PlaySound(Sounds sound) = 0;
  virtual void PlaySound(const Row<protocol::dic::AssetDic>& asset) = 0;
  virtual void StopMusic() = 0;

 protected:
  ~IGameAudio() = default;
};
