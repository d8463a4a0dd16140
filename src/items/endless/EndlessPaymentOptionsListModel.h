#pragma once

#include <functional>
#include <vector>

#include "framework/AbstractModel.h"
#include "framework/AbstractMVCEvents.h"
#include "session/bank/BankOptionData.h"
#include "session/popups/PopupScheduleManager.h"

class BackTime;
class CardData;
class ICurrentTimeProvider;
class IDictProvider;
class IGame;
namespace bank {
class BankModel;
}
namespace protocol {
class RewardInfo;
}
namespace protocol::dic {
class EndlessPaymentOptionListDic;
}
namespace protocol::services {
class ProtoGetEndlessPaymentOptionsAns;
class ProtoGetEndlessPaymentOptionsAns_EndlessPaymentOptionInfo;
}  // namespace protocol::services

/// A list that the server offers, from the moment on in which it became the current one.
struct EndlessPaymentOptionListData final : Object {
  Row<protocol::dic::EndlessPaymentOptionListDic> ListDic;
  Ref<::BackTime> BackTime;
};

/// One card of the list. It can be taken once the one before it is.
class CardData final : public Object {
 public:
  using Info = protocol::services::ProtoGetEndlessPaymentOptionsAns_EndlessPaymentOptionInfo;

  struct CardNode {
    /// The card that has to be taken first, if it isn't yet.
    Weak<CardData> Prev;
    /// The one behind, taken or not.
    Weak<CardData> Next;

    std::string ToString() const;
  };

  CardData(Ref<bank::EndlessPaymentOptionData> option, Ref<EndlessPaymentOptionListData> list,
           Shared<Info> info, bool permanentlyLock);

  const Ref<bank::EndlessPaymentOptionData> Option;
  const Ref<EndlessPaymentOptionListData> List;
  /// A card before it can't be had, so this one can't either.
  const bool PermanentlyLock;
  CardNode Node;

  bool IsComplete() const { return _isComplete; }
  /// Neither taken nor behind one that isn't.
  bool IsOpen() const;
  bool IsFree() const { return !(Option->ExtPrice.ExtPriceValue > 0); }
  void SetupPurchased();
  /// With what the server tells now.
  void Update(Shared<Info> info, bool isPurchased);
  /// What comes with it besides amounts of money.
  const google::protobuf::RepeatedPtrField<protocol::RewardInfo>& GetRewards() const;

  std::string ToString() const;

 private:
  Shared<Info> _info;
  bool _isComplete = false;
};

/// A chain of offers: whoever takes one opens the next. When its time is over, those that are left may come
/// once more, cheaper.
class EndlessPaymentOptionsListModel final : public AbstractModel {
 public:
  using Answer = protocol::services::ProtoGetEndlessPaymentOptionsAns;
  using Cards = std::vector<Ref<CardData>>;

  EndlessPaymentOptionsListModel(int32_t multipleLobbyVisitForEntryPointWidget, size_t minDisplayOptionCount,
                                 Ref<IGame> game, const ICurrentTimeProvider& currentTimeProvider,
                                 Ref<IDictProvider> dictProvider, Ref<bank::BankModel> bank,
                                 Ref<UserData> user);
  ~EndlessPaymentOptionsListModel() override;

  /// Takes over what the server tells.
  void SetInfo(const Answer& answer);
  /// Of what was told last, now that other options can be had. False if the cards stay as they are.
  bool RebuildCards();
  /// The list that the server has named, as long as it runs; the last one that was found stays until the
  /// server names another. None if there is no such list.
  Ref<EndlessPaymentOptionListData> TryGetCurrentList();
  /// The list that was found last.
  const Ref<EndlessPaymentOptionListData>& LastList() const { return _currentList; }
  void ResetList() { _currentList = nullptr; }

  const Cards& AllCards() const { return _cards; }
  /// Those that are still to be had.
  Cards GetCards() const;
  /// As many as the window has room for.
  Cards GetCardForDisplay() const;
  /// The card with this very option, or the cheaper one that has taken its place meanwhile.
  Ref<CardData> TryGetCard(const bank::BankOptionData& option) const;
  /// Finds out anew which card waits for which.
  void ReLink();

  bool IsAvail() { return TryGetCurrentList() && !GetCards().empty(); }
  /// The same, and its time isn't over: the main screen leads there.
  bool IsRunning();
  /// The next card costs nothing.
  bool IsFree() { return IsAvail() && GetCards().front()->IsFree(); }

  /// Whether the cards are the cheaper ones.
  bool IsDiscountEnabled() const { return _isDiscountEnabled; }
  void SetIsDiscountEnabled(bool isEnabled);

  const Ref<IGame>& Game() const { return _game; }
  const Ref<IDictProvider>& DictProvider() const { return _dictProvider; }

  /// Its hint comes with every so many visits of the main screen.
  const int32_t MultipleLobbyVisitForEntryPointWidget;
  int32_t EntryPointShownCount = 0;
  /// The player waits for the window: it opens with the next answer.
  bool RequestedShowList = false;
  /// The last chance waits until the player has time for it.
  bool IsAwaiteShowDiscountOffer = false;
  /// How the window opens by itself.
  Ref<PopupScheduleManager::Args> EndlessOptionsPopupScheduleArgs;

 private:
  using Info = CardData::Info;

  /// What the server has told of this option; empty if nothing.
  Shared<Info> FindInfo(uint32_t optionId) const;
  /// Itself, or the dearer one in whose place it stands.
  bool IsPurchased(const Info& info) const;
  void UpdateCards();
  void BuildCards();
  /// Empty if the option can't be had.
  Ref<CardData> TryConstructCard(const Ref<EndlessPaymentOptionListData>& list, const Shared<Info>& info,
                                 bool permanentlyLock) const;
  void ShowCheaperCards();

  const size_t _minDisplayOptionCount;
  const Ref<IGame> _game;
  const ICurrentTimeProvider& _currentTimeProvider;
  const Ref<IDictProvider> _dictProvider;
  /// None in a game without payments.
  const Ref<bank::BankModel> _bank;
  Shared<Answer> _optionInfos;
  Ref<EndlessPaymentOptionListData> _currentList;
  Cards _cards;
  bool _isDiscountEnabled = false;
};

class EndlessPaymentOptionsListEvents final : public AbstractMVCEvents {
 public:
  Event<> OptionsChangedEvent;
  Event<> OptionsListTimeOutEvent;
  /// Behind all else that an answer changes.
  Event<> EndlessPaymentOptionsReceivedEvent;
  /// The player has seen the last chance.
  Event<> DiscountWindowShownEvent;
  /// A card was taken. The other one comes into view now; it may be none.
  Event<const Ref<CardData>&, const Ref<CardData>&> BuySuccessEvent;
};
