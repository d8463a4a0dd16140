#include "engine/scene/Authored.h"
#include "engine/ui/Text.h"
#include "framework/locale/GameLocalization.h"

/// Gives the text of its object the translation of a key, in the language of the moment in which it is made.
class LocalizationTextField final : public Component {
 public:
  void Awake() override { Get<Text>()->SetText(GameLocalization::GetTranslation(*_key)); }

 private:
  Authored<std::string> _key{"_key"};
};

COMPONENT(LocalizationTextField);
