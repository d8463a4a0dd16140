/*
 * Offers animation names by type and filter text and plays the chosen or typed one through a
 * loader. A change of type or filter rebuilds the name list from the settings, and Start fills it
 * once as well. Both play handlers pass through MakeLoader, so an earlier animation is removed
 * before the next one is set up.
 */
#include "ui/dev/scenes/AnimationTest.h"

#include "engine/io/Assets.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "resources/animations/FigureAnimation.h"
#include "ui/dev/scenes/AnimationLoaderTest.h"

COMPONENT(AnimationTest);

namespace {

std::string ToLower(std::string text) {
  for (char& letter : text) {
    // Only ASCII letters change; other bytes, such as those of UTF-8 sequences, pass through as
    // they are.
    letter = letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter - 'A' + 'a') : letter;
  }
  return text;
}

}  // namespace

void AnimationArrayStringData::Fields(JsonFields& json) {
  json("VectorAnimations", VectorAnimations);
  json("SkeletalAnimations", SkeletalAnimations);
}

void AnimationTest::Start() {
  _playOnceButton->ClickedEvent += {this, &AnimationTest::HandlePlay};
  _startButton->ClickedEvent += {this, &AnimationTest::HandleStart};
  // HandleStart makes an instance of the template without checking it, so the button must stay off
  // when there is none.
  _startButton->SetInteractable(static_cast<bool>(_testTemplate));
  _typeDropdown->ChangedEvent += {this, &AnimationTest::FillNames};
  _filterInput->ChangedEvent += {this, &AnimationTest::FillNames};
  FillNames();
}

void AnimationTest::FillNames() {
  const auto& data = Assets::Get().Settings<AnimationArrayStringData>("SO/AnimationArrayStringData");
  const std::string filter = ToLower(_filterInput->GetText());
  std::vector<std::string> names;
  for (const auto& name : _typeDropdown->Value() == 0 ? data.VectorAnimations : data.SkeletalAnimations) {
    // An empty filter is found at position 0 of any name, so it lets the whole list through.
    if (ToLower(name).find(filter) != std::string::npos) {
      names.push_back(name);
    }
  }
  _nameDropdown->SetOptions(std::move(names));
}

Ref<AnimationLoaderTest> AnimationTest::MakeLoader() {
  // The reference is weak because a loader destroys itself when its animation completes; then
  // there is nothing left to remove.
  if (const Ref<SceneObject> loader = _currentLoader) {
    loader->Destroy();
  }
  const auto loader = _loader.Make(_worldAnimations.Get());
  _currentLoader = Weak<SceneObject>(&loader->GetObject());
  return loader;
}

void AnimationTest::HandleStart() {
  const auto loader = MakeLoader();
  loader->Show(_testTemplate.Make(_worldAnimations.Get()), *_worldAnimations, *_canvasAnimations,
               _panToggle->IsOn());
}

void AnimationTest::HandlePlay() {
  std::string url = _addressInput->GetText();
  const auto& names = _nameDropdown->Options();
  // A typed address wins over the list. The cast turns a negative choice into a huge number, so
  // the bounds check rejects it along with an empty list.
  if (const auto chosen = static_cast<size_t>(_nameDropdown->Value()); url.empty() && chosen < names.size()) {
    url = names[chosen];
  }
  if (url.empty()) {
    return;
  }
  MakeLoader()->Load(url, *_worldAnimations, *_canvasAnimations, _panToggle->IsOn());
}
