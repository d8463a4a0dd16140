#pragma once

#include "framework/OpToken.h"

namespace protocol {
class ProtoDefaultAns;
class ResourceSet;
}  // namespace protocol
namespace protocol::clans {
class ProtoPutRequestForJoinAns;
}
namespace world {
class ClanData;
}

/// Asking a clan to take the player in: the clans' office does it, and so does each clan's window.
namespace JoinRequest {

/// None while something else is being paid for, or when the clan doesn't take his cult, which he is told.
Ref<AnswerToken<protocol::clans::ProtoPutRequestForJoinAns>> Send(const world::ClanData& clan);
/// Whether the clan has it now. If not, he is told why.
bool IsSent(const protocol::clans::ProtoPutRequestForJoinAns& answer, const world::ClanData& clan);
/// For the event bus, once the windows know.
void Publish(const Ref<world::ClanData>& clan, const protocol::ResourceSet& price);

/// None while something else is being paid for. The price comes back.
Ref<AnswerToken<protocol::ProtoDefaultAns>> Withdraw();
/// Whether he asks nobody any more. If not, he is told why.
bool IsWithdrawn(const protocol::ProtoDefaultAns& answer);

}  // namespace JoinRequest
