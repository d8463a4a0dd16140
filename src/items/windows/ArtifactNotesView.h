/*
 * Declares one row of a note and the view that makes such rows from a template. The view gets its
 * item from the data renderer it derives from, and makes its rows again when that item changes.
 * The rows on show are held in _notes, which also tells whether there is anything to show.
 */
#pragma once

#include "data/items/ArtifactData.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Text.h"
#include "ui/renderers/AbstractDataRenderer.h"

class ArtifactNoteView final : public Component {
 public:
  void Show(const std::string& icon, const std::string& text);

 private:
  Authored<Picture> _icon{"_icon"};
  Authored<Text> _text{"_text"};
};

/// What is special about an item: that it is new, worn, a favourite, or the strongest of its kind.
class ArtifactNotesView final : public AbstractDataRenderer<Ref<ArtifactData>> {
 protected:
  void HandleDataChanged() override;
  void StartListenEvents(const Ref<ArtifactData>& artifact) override;

 private:
  // Appends a row if isTrue, and does nothing otherwise; key is looked up in the localization.
  void AddNote(bool isTrue, const std::string& icon, const char* key);

  Template<ArtifactNoteView> _noteViewTemplate{"_noteViewTemplate"};
  Authored<SceneObject> _content{"_content"};
  Authored<SceneObject> _notesCont{"_notesCont"};
  Authored<std::string> _favIcon{"_favIcon"};
  Authored<std::string> _bestIcon{"_bestIcon"};
  Authored<std::string> _freshIcon{"_freshIcon"};
  Authored<std::string> _equippedIcon{"_equippedIcon"};
  std::vector<Ref<ArtifactNoteView>> _notes;
};
