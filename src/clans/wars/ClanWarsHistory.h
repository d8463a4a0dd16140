#pragma once

#include "clans/wars/ClanWarsController.h"
#include "ui/lists/SelectableListElement.h"

class ClanWarHistoryListElement;
namespace protocol::clanWar {
class ProtoGetWarsHistoryAns;
class ProtoGetWarsHistoryAns_WarHistoryRecord;
}  // namespace protocol::clanWar
namespace protocol::dic {
class ClanWarResultDic;
}

/// A war that is over.
class ClanWarHistoryListElementArgs final : public SelectableListElementArgs<ClanWarHistoryListElement> {
 public:
  std::string MyClanTitle;
  Shared<protocol::clanWar::ProtoGetWarsHistoryAns_WarHistoryRecord> WarRecord;
  /// Empty if the static data lacks this kind of end.
  ::Row<protocol::dic::ClanWarResultDic> ClanWarResultDic;
};

class ClanWarsHistoryModel final : public AbstractModel {
 public:
  using Wars = std::vector<Ref<ClanWarHistoryListElementArgs>>;

  ClanWarsHistoryModel(Ref<UserData> user, Dicts dicts) : AbstractModel(std::move(user)), Dict(dicts) {}

  const Dicts Dict;
  /// In the server's order, as far as it has been asked.
  const Wars& All() const { return _all; }
  /// What the last answer has brought.
  const Wars& LastPage() const { return _lastPage; }
  /// 0 without a war.
  uint32_t LastWarId() const;

  /// `isFirst`: in place of all others.
  void AddHistoryList(const Shared<protocol::clanWar::ProtoGetWarsHistoryAns>& answer, bool isFirst);

 private:
  Wars _all;
  Wars _lastPage;
};

class ClanWarsHistoryEvents final : public AbstractMVCEvents {
 public:
  Event<> FirstHistoryRequestedEvent;
  Event<> HistoryRequestedEvent;
  /// None of the old enemies can be attacked any more.
  Event<> ClanWarDeclaredEvent;
};

class ClanWarsHistoryController final
    : public AbstractController<ClanWarsHistoryModel, ClanWarsHistoryEvents> {
 public:
  ClanWarsHistoryController(Ref<ClanWarsHistoryModel> model, Ref<ClanWarsHistoryEvents> events,
                            Ref<ClanWarsEvents> wars);

  void RequestFirstWarsHistory();
  void RequestWarsHistory();
  static constexpr uint32_t LINES_COUNT = 100;

 private:
  void HandleRun() override;
  void HandleLoggedInAgain() override { RequestFirstWarsHistory(); }
  void HandleHistory(AnswerToken<protocol::clanWar::ProtoGetWarsHistoryAns>& token, uint32_t previousWarId);
  void HandleWarDeclared();

  Ref<ClanWarsEvents> _wars;
  Ref<ClanWarsService> _service;
};
