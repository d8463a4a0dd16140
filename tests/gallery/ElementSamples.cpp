/*
 * Fills two pages of interface elements, one with filters and sorting, the other with buttons,
 * inputs and shop slots. The small classes in front of them give plain answers to the interfaces
 * that views expect, such as a price that can be paid or a comparer with a title. Each page sets
 * everything in Start: it initialises a view, picks some of its parts by index and deals out
 * pictures with ShowPictures. The indexes rest on the order in which elements stand below the
 * page.
 */
#include "engine/draw/Pictures.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "protocol/DicItems.pb.h"
#include "ui/assets/GameImage.h"
#include "ui/elements/Buttons.h"
#include "ui/elements/CounterAutoHide.h"
#include "ui/elements/Effects.h"
#include "ui/elements/IndexButtonBasic.h"
#include "ui/elements/Labels.h"
#include "ui/elements/ShopItem.h"
#include "ui/filters/FiltersView.h"
#include "ui/filters/GenericFilterView.h"
#include "ui/filters/MetaFiltersView.h"
#include "ui/filters/SortControlView.h"
#include "ui/filters/SubFiltersDropdown.h"
#include "ui/inputs/ValueInputs.h"
#include "ui/states/ButtonWithCost.h"

// Views that fill themselves, as a feature's mediator would fill them.
namespace samples {

/// What the content server would send, in the order in which the pictures stand below the object.
void ShowPictures(const SceneObject& object, const std::vector<std::string>& names) {
  // Counts the names used, not the graphics seen: a graphic that is neither kind of game image is
  // passed over without using up a name. When the names run out, the remaining images stay as they
  // are, and surplus names are ignored.
  size_t next = 0;
  for (const auto& graphic : object.AllBelow<Graphic>(true)) {
    const auto image = dynamic_cast<GameImage*>(graphic.Get());
    const auto rawImage = dynamic_cast<GameRawImage*>(graphic.Get());
    if ((!image && !rawImage) || next == names.size()) {
      continue;
    }
    const auto sprite = Pictures::Get().Find(names[next++]);
    if (image) {
      image->SetSprite(sprite);
    } else {
      // A raw image takes a texture instead of a sprite, and by pointer, so the texture has to
      // outlive this call.
      rawImage->SetTexture(&sprite->Texture());
    }
    graphic->SetColor(WHITE);
  }
}

class PriceLine final : public Component, public IPriceLine {
 public:
  void SetIconAssetId(const std::string&) override {}
  void SetIsOk(bool isOk) override { _mark->SetName(isOk ? "✅" : "⛔"); }

 private:
  Authored<Picture> _mark{"_mark"};
};

// Ignores the payer and the price and says yes to everything, so a button that asks it is never
// held back by the cost.
class PriceTag final : public Component, public IPriceView {
 public:
  void Init(const Ref<Payer>&, const Money&) override {}
  bool IsOpen() const override { return true; }
  bool Accept() override { return true; }
};

// Keeps the artifact it is given but ignores new args, so Args returns the ones it was created
// with.
class ItemSample final : public Component, public IArtifactView {
 public:
  const Ref<ArtifactData>& Artifact() const override { return _artifact; }
  void SetArtifact(const Ref<ArtifactData>& artifact) override { _artifact = artifact; }
  Event<>& ArtifactChangedEvent() override { return _changedEvent; }
  const ArtifactViewArgs& Args() const override { return _args; }
  void SetArgs(const ArtifactViewArgs&) override {}
  SceneObject& ViewObject() override { return GetObject(); }

 private:
  Ref<ArtifactData> _artifact;
  Event<> _changedEvent;
  ArtifactViewArgs _args;
};

// The sign of the difference gives the order: 3 against 5 yields -2, so 3 comes first. This holds
// while the difference fits into an int. The title has no part in the comparison.
struct ByTitle final : AbstractGameDataComparer<int> {
  explicit ByTitle(std::string title) : _title(std::move(title)) {}
  int Compare(const int& a, const int& b) const override { return a - b; }
  std::string Title() const override { return _title; }

 private:
  std::string _title;
};

class SortSample final : public AbstractSortControlView<int> {
  std::vector<Ref<Comparer>> GetComparers() override {
    return {Make<ByTitle>("By cost"), Make<ByTitle>("By quality"), Make<ByTitle>("By discount")};
  }
};

// Makes a filter with an id and a single text, the title. The message belongs to the filter, so
// the raw pointer needs no clean-up.
ItemFilter FilterOf(uint32_t id, const char* title) {
  auto filter = std::make_shared<protocol::dic::ArtikulTypeFilters>();
  filter->set_filter_id(id);
  auto* text = filter->add_messages();
  text->set_content_string_id(protocol::dic::ArtikulTypeFilters::TITLE);
  text->set_message(title);
  return filter;
}

/// Everything that narrows or orders a list.
class FiltersPage final : public Component {
 public:
  void Start() override {
    _filters->SetCounter(18, 140);
    // Names are dealt out one per image, so each is listed twice to give two images in a row the
    // same picture.
    ShowPictures(_filters->GetObject(), {"💗", "💗", "💧", "💧", "⚔️", "⚔️", "🎁", "🎁", "💎", "💎"});
    const auto buttons = _filters->GetObject().AllBelow<FilterButton>();
    buttons[1]->SetSelected(true);
    buttons[4]->SetSelected(true);

    const std::map<uint32_t, ItemFilter> kinds{{1, FilterOf(1, "Swords and sabres")},
                                               {2, FilterOf(2, "Staffs")},
                                               {3, FilterOf(3, "Shields")},
                                               {4, FilterOf(4, "Rings")}};
    // The table is shared, so a copy is kept and put back right after the meta filters have been
    // initialised. In between, GetMetaFilters answers with the groups made here, whatever id it is
    // asked for. Leaving out the restoring line would leave these groups in place for whoever
    // reads the table next.
    const GameTable before = GameTable::Get();
    GameTable::Get().GetMetaFilters = [](uint32_t) {
      std::vector<MetaFilter> groups;
      for (uint32_t id = 1; id <= 6; ++id) {
        auto group = std::make_shared<protocol::dic::ArtikulTypeMetaFilterDic>();
        group->set_filter_id(id);
        // Neighbouring groups overlap by one id: group 1 has 1 and 2, group 2 has 2 and 3. As
        // kinds ends at 4, group 4 has one id found there, and groups 5 and 6 have none.
        group->add_sub_filter_ids(id);
        group->add_sub_filter_ids(id + 1);
        groups.push_back(group);
      }
      return groups;
    };
    _metaFilters->Init(1, kinds);
    GameTable::Get() = before;
    _subFilters->Init(kinds);
    // The toggles are looked up after Init, which receives the groups; index 2 needs at least
    // three of them.
    const auto groups = _metaFilters->GetObject().AllBelow<Toggle>();
    groups[0]->SetIsOn(true);
    groups[2]->SetIsOn(true);
    ShowPictures(_metaFilters->GetObject(), {"⚔️", "🛡️", "💍", "🧪", "📜", "🐾"});
    // The dropdown's first toggle is switched on before its rows are collected, and the row
    // indexes below need four rows, as many as there are kinds.
    _subFilters->GetBelow<Toggle>()->SetIsOn(true);
    const auto rows = _subFilters->GetObject().AllBelow<SimpleToggleWithData>();
    rows[1]->Toggle().SetIsOn(true);
    rows[3]->Toggle().SetIsOn(true);
    _sort->GetBelow<Toggle>()->SetIsOn(true);

    _periods->Init({{"Today", {}, ""}, {"Yesterday", {}, ""}, {"All time", {}, ""}});
    _periods->SelectByIndexSilent(1);
    _results->Init({{"Won", {}, ""}, {"Lost", {}, ""}});
    _cults->Init({{"Ember Wardens", {}, ""}, {"Frost Tide", {}, ""}, {"Moonlit Oath", {}, ""}});
    ShowPictures(_cults->GetObject(), {"🔥", "❄️", "🌙"});
    // The name stands second in these entries, not first as in the filters above.
    _classes->Init({{"", "Mage", {}}, {"", "Knight", {}}, {"", "Ranger", {}}, {"", "Druid", {}}});
    _classes->SelectByIndexSilent(2);
    ShowPictures(_classes->GetObject(), {"🧙", "🛡️", "🏹", "🌿"});
  }

 private:
  Authored<Button> _closeButton{"_closeButton"};
  Authored<FiltersView> _filters{"_filters"};
  Authored<MetaFiltersView> _metaFilters{"_metaFilters"};
  Authored<SubFiltersDropdown> _subFilters{"_subFilters"};
  Authored<SortSample> _sort{"_sort"};
  Authored<GenericFilterView> _periods{"_periods"};
  Authored<DeselectableGenericFilterView> _results{"_results"};
  Authored<GenericFilterView> _cults{"_cults"};
  Authored<GenericSubFilterView> _classes{"_classes"};
};

/// Buttons, badges, inputs and small effects in all their states.
class ElementsPage final : public Component {
 public:
  void Start() override {
    GetObject().AllBelow<GreenToggle>()[1]->SetIsEnabled(true);
    GetObject().AllBelow<ToggleButton>()[0]->SetSelected(false);
    GetObject().AllBelow<ToggleButton>()[1]->SetSelected(true);
    GetObject().AllBelow<SelectedButton>()[1]->SetSelected(true);
    GetObject().AllBelow<AnimateRotation>()[0]->Rotate(false);
    GetObject().AllBelow<AnimateRotation>()[1]->Rotate(true);

    const auto buttons = GetObject().AllBelow<IndexButtonBasic>();
    static constexpr int COUNTS[] = {0, 3, 100, 12};
    // COUNTS has four entries and buttons[3] is used below, so the page must hold exactly four of
    // these buttons.
    for (size_t i = 0; i < buttons.size(); ++i) {
      buttons[i]->Counter().SetValue(COUNTS[i]);
    }
    buttons[3]->Setup({Ref<IDiscountArgs>()});

    const auto inputs = GetObject().AllBelow<ClampedNumberInput>();
    // The bound comes before the values. The first input gets 250, which lies within it; the
    // second gets its text through the text field, and 4800 lies above the bound of 1000.
    for (const auto& input : inputs) {
      input->UpdateUpperBound(1000);
    }
    inputs[0]->SetValue(250);
    inputs[1]->GetBelow<TextField>()->SetText("4800");

    const auto values = GetObject().AllBelow<SimpleIconValue>();
    static constexpr const char* VALUES[] = {"1 284", "86 / 100", "12", "7"};
    static constexpr const char* ICONS[] = {"⚔️", "❤️", "🍀", "🏆"};
    // VALUES and ICONS have four entries each, so there may be no more than four of these views.
    // Each call deals out one name, which goes to the first game image in that view.
    for (size_t i = 0; i < values.size(); ++i) {
      values[i]->SetValue(VALUES[i]);
      ShowPictures(values[i]->GetObject(), {ICONS[i]});
    }

    const auto slots = GetObject().AllBelow<ShopItem>();
    for (size_t i = 0; i < slots.size(); ++i) {
      slots[i]->Init(static_cast<int>(i));
      slots[i]->SetSlotType(static_cast<SlotTypes>(i % 3));
      // The first three slots are occupied, one of each type, the fourth is empty and any further
      // ones are locked. Slot 4, the fifth, is locked and has type 4 % 3 = 1.
      slots[i]->SetSlotState(i < 3 ? SlotStates::Occupy : i == 3 ? SlotStates::Empty : SlotStates::Lock);
    }
  }

 private:
  Authored<Button> _closeButton{"_closeButton"};
};

}  // namespace samples

COMPONENT(samples::PriceLine);
COMPONENT(samples::PriceTag);
COMPONENT(samples::ItemSample);
COMPONENT(samples::SortSample);
COMPONENT(samples::FiltersPage);
COMPONENT(samples::ElementsPage);
