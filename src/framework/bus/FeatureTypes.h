#pragma once

/// Classes of the folders above and messages that events carry. The bus only hands them on, so a change in
/// one of them rebuilds nothing here.

class IApp;
class IGame;
class IAuthDataProvider;
class SigninRecord;
class SrvCommand;

class ArtifactData;
class BlitzTournamentData;
class CollectionData;
class DiscountData;
class MedalData;
class MonsterData;
class UserData;
class UserSettings;

class BaseWindowArgs;
class IToolTipSource;
template <class T>
class TabBarItemData;
enum class WindowCloseReason;
enum class WindowOpenReasonSource;

namespace ads {
class AdErrorEventData;
class AdTransaction;
class AdTransactionStatisticsInfo;
}  // namespace ads
namespace aprs {
class AprData;
}
namespace arena {
class ArenaCombatRequested;
class AttackRequestedMonster;
}  // namespace arena
namespace bank {
class BankOptionData;
class PurchaseDto;
}  // namespace bank
namespace boss {
class BossInstanceModel;
}
namespace chat {
class ChatRoomData;
}
namespace clans {
class GameOverData;
}
namespace guide {
class GuideConfig;
}
namespace liveevents {
class GameActivityData;
class GdEventData;
class MilestoneData;
}  // namespace liveevents
namespace notifications {
class NotificationGroupData;
}
namespace quests {
class IQuest;
}
namespace school {
class SchoolSpellData;
}
namespace world {
class BaseBuildingData;
class ClanData;
}  // namespace world

namespace protocol {
class ClanInfo;
class ResourceSet;

namespace auth2 {
enum LoginCmd_Result : int;
enum RegisterCmd_Result : int;
}  // namespace auth2
namespace chat {
enum ChatMessage_ChatMessageTypes : int;
}
namespace clanIsle {
class ProtoGetIsleInfoAns_ClanIsleInformation;
}
namespace combat {
enum CombatTypes : int;
enum StonesTypes : int;
}  // namespace combat
namespace consts {
enum Resources : int;
}
namespace craft {
class UserCraftSlotInfo;
}
namespace dic {
class TriggerDic;
}
namespace services {
enum AdPlacement : int;
class ProtoGetPaymentBonusAns;
class UserPayments;
}  // namespace services
namespace small_games {
enum SlotMachineType : int;
}
}  // namespace protocol
