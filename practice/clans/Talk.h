#pragma once

#include <string>

#include "practice/server/GameServer.h"
#include "protocol/ModChat.pb.h"

/// What is said in the chat, for as long as the game lasts.
namespace practice {

using Room = protocol::chat::RoomKey;

/// Somebody says it in the room of this type, to everybody or to one; in the player's language, if there is
/// a translation. Nothing in a room that isn't open to the player.
void Say(GameServer& server, Room::ChatRoomTypes room, uint64_t person, const std::string& text,
         uint64_t to = 0);
/// The player has come into a clan or left it: other rooms are open to him.
void TellRooms(GameServer& server);
/// He has another name now, or whatever else is seen of him in the chat.
void TellSpeaker(GameServer& server, uint64_t person);

}  // namespace practice
