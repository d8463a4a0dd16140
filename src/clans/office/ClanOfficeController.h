#pragma once

#include "clans/office/ClanOfficeModel.h"
#include "framework/AbstractController.h"
#include "net/services/AbstractService.h"

class ClansService;
namespace protocol {
class ProtoDefaultAns;
}
namespace protocol::clans {
class ProtoCreateClanAns;
class ProtoGetClanVacanciesListCmd;
class ProtoPutRequestForJoinAns;
}  // namespace protocol::clans
namespace protocol::rating {
enum ClanRatingTypes : int;
enum RatingPeriods : int;
}  // namespace protocol::rating

/// Founds a clan, finds others, and asks one of them to take the player in. Who closes the window first still
/// gets what he has asked for.
class ClanOfficeController final : public AbstractController<ClanOfficeModel, ClanOfficeEvents> {
 public:
  ClanOfficeController(Ref<ClanOfficeModel> model, Ref<ClanOfficeEvents> events);

  void CreateClan(const std::string& name, const std::string& description, bool isFraction);

  /// Which clans are shown, and in which order.
  struct Search {
    protocol::rating::ClanRatingTypes Type{};
    protocol::rating::RatingPeriods Period{};
    /// "" for all.
    std::string Title;
    /// Only those that may take the player in.
    bool OnlyAvailable = false;
  };
  /// Begins the list anew.
  void RequestFirstClanVacancies(Search search);
  /// More of the same list.
  void RequestAdditionalClanVacancies(uint32_t page);

  void RequestJoinClan(const Ref<ClanInRatingListElementArgs>& clan);
  void CancelJoinRequest();

 private:
  void HandleRun() override;
  void HandleRequestsDropped() override;

  void HandleCreated(AnswerToken<protocol::clans::ProtoCreateClanAns>& token, const std::string& name,
                     const Shared<protocol::ResourceSet>& price);
  protocol::clans::ProtoGetClanVacanciesListCmd MakeRequest(uint32_t page) const;
  void HandleFirstPage(AnswerToken<protocol::clans::ProtoGetClanVacanciesListAns>& token,
                       uint32_t listNumber);
  void HandlePage(AnswerToken<protocol::clans::ProtoGetClanVacanciesListAns>& token, uint32_t page,
                  uint32_t listNumber);
  void HandleJoinRequested(AnswerToken<protocol::clans::ProtoPutRequestForJoinAns>& token,
                           const Ref<ClanInRatingListElementArgs>& clan);
  void HandleJoinCancelled(AnswerToken<protocol::ProtoDefaultAns>& token);
  void HandleUserUpdated();

  Ref<ClansService> _clansService;
  Search _search;
  /// So that no page of another list joins this one.
  uint32_t _listNumber = 0;
  bool _isFirstPageKnown = false;
  bool _isLost = false;
};
