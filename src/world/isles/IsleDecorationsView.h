/*
 * Declares the component that owns the decoration views of a player's isle and the mediator that
 * feeds it. The component knows dictionary rows and ids but not the isle's model; the mediator
 * reads the model and follows its events, and empties the component when the view is reset.
 */
#pragma once

#include <map>

#include "engine/scene/Authored.h"
#include "framework/AbstractViewMediator.h"
#include "ui/assets/GameAssetView.h"
#include "world/isles/UserIslePart.h"

namespace protocol::dic {
class IsleDecorationsDic;
}

namespace world {

/// What adorns an isle and does nothing else.
class IsleDecorationsView final : public Component, public UserIslePart {
 public:
  void AddDecoration(const protocol::dic::IsleDecorationsDic& row);
  void RemoveDecoration(uint32_t id);
  void Clear();

 private:
  Ref<Object> MakeMediator(const UserIsle& isle) override;

  Template<GameAssetViewSpriteRenderer> _decoration{"_decoration"};
  // Keyed by decoration id. Each entry's object is destroyed together with its removal from here.
  std::map<uint32_t, Ref<GameAssetViewSpriteRenderer>> _decorationsById;
};

class IsleDecorationsViewMediator final
    : public AbstractCozyViewMediator<UserIsleModel, UserIsleEvents, UserIsleController,
                                      IsleDecorationsView> {
 public:
  using AbstractCozyViewMediator::AbstractCozyViewMediator;

 private:
  void SetupView(const Ref<IsleDecorationsView>& view) override;
  void ResetView(const Ref<IsleDecorationsView>& view) override { view->Clear(); }
  void ShowAll();
  void Add(uint32_t id);
};

}  // namespace world
