/*
 * Checks the requests of the chat and social services by the command name and JSON message each
 * call must produce. Several calls change what they send with their arguments, so those appear
 * twice with different values. Both tests end by trying the service's pushes.
 */
#include "net/services/ChatService.h"
#include "net/services/SocialService.h"
#include "protocol/ModChat.pb.h"
#include "tests/net/services/ServiceCases.h"

namespace {

// Room 5 for all the chat cases; the id is 64-bit and so appears as "5" in the JSON.
protocol::chat::RoomKey ClanRoom() {
  protocol::chat::RoomKey key;
  key.set_room_id(5);
  return key;
}

TEST_F(ServiceCases, Chat) {
  using S = ChatService;
  using namespace protocol::chat;
  // A private message carries its addressee, 77, while an addressee of 0 is left out.
  // RemoveMessage names either a user or a message: with user 5 the message id 9 is dropped, and
  // with user 0 only the message id is sent.
  ExpectRequests<S>({
      {[](S& s) { s.GetChatInfo(); }, "GetChatInfo", ""},
      {[](S& s) { s.GetRoomInfo(ClanRoom()); }, "GetRoomInfo", R"({"roomKey":{"roomId":"5"}})"},
      {[](S& s) { s.SendMessage(ClanRoom(), "Hi", ChatMessage::PRIVATE, 77); }, "SendMessage",
       R"({"roomKey":{"roomId":"5"},"message":{"type":"PRIVATE","text":"Hi","userIdAddressedTo":"77"}})"},
      {[](S& s) { s.SendMessage(ClanRoom(), "Hi", ChatMessage::PUBLIC, 0); }, "SendMessage",
       R"({"roomKey":{"roomId":"5"},"message":{"type":"PUBLIC","text":"Hi"}})"},
      {[](S& s) { s.RemoveMessage(ClanRoom(), 9, 5); }, "RemoveMessageCmd",
       R"({"roomKey":{"roomId":"5"},"userId":"5"})"},
      {[](S& s) { s.RemoveMessage(ClanRoom(), 9, 0); }, "RemoveMessageCmd",
       R"({"roomKey":{"roomId":"5"},"messageId":9})"},
      {[](S& s) { s.GetContactList(); }, "GetContactList", ""},
      {[](S& s) { s.AddToFavorites(42); }, "AddToFavorites", R"({"targetId":"42"})"},
      {[](S& s) { s.RemoveFromFavorites(42); }, "RemoveFromFavorites", R"({"userId":"42"})"},
      {[](S& s) { s.GetAllComplaints(); }, "GetAllComplaints", ""},
      {[](S& s) { s.SendComplaint(ClanRoom(), 9); }, "SendComplaint",
       R"({"roomKey":{"roomId":"5"},"messageId":9})"},
      {[](S& s) { s.ProcessComplaint(3, true); }, "ProcessComplaint", R"({"complaintId":3,"accepted":true})"},
      {[](S& s) { s.BanUser(42, 2); }, "BanUser", R"({"userId":"42","banId":2})"},
      {[](S& s) { s.TakeOffBan(); }, "TakeOffBan", "{}"},
  });
  ExpectTakesPushes<S>();
}

TEST_F(ServiceCases, Social) {
  using S = SocialService;
  // RateGame travels under another name, OnRateUs, so searching for the method's name will not
  // find the command.
  ExpectRequests<S>({
      {[](S& s) { s.GetGiftsStatus(); }, "GetGiftsStatus", ""},
      {[](S& s) { s.SendGift(3, 42); }, "SendGift", R"({"giftId":3,"receiverId":"42"})"},
      {[](S& s) { s.RateGame(5); }, "OnRateUs", R"({"stars":5})"},
  });
  ExpectTakesPushes<S>();
}

}  // namespace
