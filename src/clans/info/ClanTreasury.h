#pragma once

#include "clans/info/ClanInfoController.h"
#include "engine/scene/AuthoredRecords.h"
#include "engine/ui/Button.h"
#include "protocol/ConstsResources.pb.h"
#include "ui/inputs/ValueInputs.h"
#include "ui/tabs/TabPages.h"
#include "views/info/ResourceTable.h"
#include "views/info/TimeRowViews.h"

/// Amounts that the player types, one for each resource.
class ResourceInputTable final : public Component {
 public:
  struct ResourceInput {
    Authored<protocol::consts::Resources> ResourceId{"resourceId"};
    Authored<ClampedNumberInput> Input{"input"};
  };

  /// Nobody types more than these; 0 is no limit.
  void Init(const Dicts& dicts, const protocol::ResourceSet& maxLimits);
  protocol::ResourceSet GetInputResources() const;

  // What lies outside is marked, and may be typed all the same.

  void UpdateLowerBound(const protocol::ResourceSet& amounts);
  void UpdateUpperBound(const protocol::ResourceSet& amounts);

  /// As far as the bounds let it. Those of which there is nothing stay as they are.
  void PopulateResources(const Money& amounts);
  /// Also below the lower bound.
  void Clear(protocol::consts::Resources resource);

 private:
  AuthoredRecords<ResourceInput> _inputs{"_inputs"};
};

/// What the clan has, and what the player gives it.
class ClanTreasuryView final : public Component {
 public:
  ::ResourceTable& ResourceTable() const { return *_resourceTable; }
  ::ResourceInputTable& ResourceInputTable() const { return *_resourceInputTable; }
  Button& SubmitToTreasuryButton() const { return *_submitToTreasuryButton; }
  Button& ToEventsButton() const { return *_toEventsButton; }
  /// The least that one can give.
  ::Price& Price() const { return *_price; }

  /// While a war takes `share` of each gift, "10%".
  void SetWarStatus(const char* titleKey, const char* annotationKey, const std::string& share,
                    const Ref<BackTime>& left);
  void SetNoWarStatus();

 private:
  Authored<::ResourceTable> _resourceTable{"_resourceTable"};
  Authored<::ResourceInputTable> _resourceInputTable{"_resourceInputTable"};
  Authored<Button> _submitToTreasuryButton{"_submitToTreasuryButton"};
  Authored<Button> _toEventsButton{"_toEventsButton"};
  Authored<::Price> _price{"_price"};
  Authored<Text> _warStatusAnnotation{"_warStatusAnnotation"};
  Authored<BacktimeRowViewDynamic> _backtimeRow{"_backtimeRow"};
};

class ClanTreasuryViewMediator final
    : public TabMediator<ClanInfoModel, ClanInfoEvents, ClanInfoController, ClanTreasuryView> {
 public:
  using TabMediator::TabMediator;

 private:
  void SetupView(const Ref<ClanTreasuryView>& view) override;
  void ShowTreasury();
  void ShowLimits();
  void ShowOwnBalance();
  void UpdateWarStatus();
  void HandleToEvents();

  protocol::ResourceSet ZigguratLimits() const;
  protocol::ResourceSet TreasuryMoney() const;
  /// Which share of a gift reaches the treasury.
  double TaxCoeff() const;

  void HandleSubmit();
  void AddToTreasury(const Shared<protocol::ResourceSet>& gift);
  bool ExceedsLimit(const protocol::ResourceSet& gift, protocol::consts::Resources resource) const;
  void AskToChange();
  void CutToLimits();
  void WarnOfFragments(const protocol::ResourceSet& gift);
};
