#pragma once

#include "data/tables/Row.h"
#include "engine/scene/AuthoredRecords.h"
#include "engine/ui/Text.h"
#include "protocol/ConstsResources.pb.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"

namespace protocol {
class ResourceSet;
namespace dic {
class ResourcesDic;
}
}  // namespace protocol

/// An amount of a resource, in short; a long press tells it in full.
class CombatUserBalanceItemRenderer final : public Component, public IToolTipDataProvider {
 public:
  void SetResourcesDic(Row<protocol::dic::ResourcesDic> value);
  void SetValue(double value);
  Ref<BaseToolTipData> GetData() override;

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Authored<Text> _valueField{"_valueField"};
  double _value = 0;
  Row<protocol::dic::ResourcesDic> _resourcesDic;
};

/// What a fighter can pay, in a row.
class CombatUserBalance final : public Component {
 public:
  void SetBalance(const protocol::ResourceSet& balance);

  void Awake() override;

 private:
  struct CombatUserBalanceItem {
    Authored<protocol::consts::Resources> ResourceId{"resource"};
    Authored<CombatUserBalanceItemRenderer> ItemRenderer{"item"};
  };

  AuthoredRecords<CombatUserBalanceItem> _balanceItems{"_balanceItems"};
};
