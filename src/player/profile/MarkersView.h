#pragma once

#include "data/tables/DictExt.h"
#include "engine/scene/Authored.h"
#include "ui/assets/GameImage.h"
#include "ui/tooltips/ToolTipData.h"

/// A small sign that a player has earned. A long press tells for what.
class MarkerListElement final : public Component, public IToolTipDataProvider {
 public:
  void Init(uint32_t markerId, const Dicts& dicts);
  Ref<BaseToolTipData> GetData() override;

 private:
  Authored<GameRawImage> _icon{"_icon"};
  Row<protocol::dic::AprMarkersDic> _markerDic;
  Dicts _dict;
};

/// All signs of a player.
class MarkersView final : public Component {
 public:
  template <class Ids>
  void Init(const Ids& markerIds, const Dicts& dicts) {
    Clear();
    for (const uint32_t id : markerIds) {
      _listElementTemplate.Make(_content.Get())->Init(id, dicts);
    }
    // A strip without signs would be an empty plate.
    _content->SetActive(!markerIds.empty());
  }

 private:
  void Clear();

  Template<MarkerListElement> _listElementTemplate{"_listElementTemplate"};
  Authored<SceneObject> _content{"_content"};
};
