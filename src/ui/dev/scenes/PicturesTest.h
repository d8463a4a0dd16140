#pragma once

#include <string>
#include <vector>

#include "engine/scene/Authored.h"
#include "engine/scene/Component.h"

class Button;
class GameRawImage;
class IAsyncLoadableContent;
class Text;

/// Shows pictures of the content server as they arrive. Their copies stay on the device, so that the next
/// visit needs no server. When it closes, the log tells what is still held.
class PicturesTest final : public Component {
 public:
  void Start() override;
  void OnDestroy() override;

 private:
  void ShowCount();
  void HandleArrived(IAsyncLoadableContent& picture, Ref<SceneObject> waiting);
  void HandleClose();

  Authored<std::vector<std::string>> _addresses{"_addresses"};
  Template<SceneObject> _place{"_place"};
  Authored<SceneObject> _places{"_places"};
  Authored<Text> _count{"_count"};
  Authored<Button> _closeButton{"_closeButton"};
  size_t _arrived = 0;
};
