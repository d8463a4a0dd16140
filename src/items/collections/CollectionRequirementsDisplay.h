#pragma once

#include "session/collections/CollectionMaterials.h"
#include "views/info/TitleRowView.h"
#include "views/items/ArtikulView.h"
#include "views/looks/AprView.h"
#include "views/medals/MedalView.h"

/// One of the things that a rank of a collection takes.
class CollectionMaterialView : public Component {
 public:
  /// `user` owns the collection. Only he himself sees what he has, and what the rest costs.
  virtual void Init(const CollectionMaterial& material, const Ref<UserData>& user, bool sameUser) = 0;
};

class CollectionArtikulView final : public CollectionMaterialView {
 public:
  void Init(const CollectionMaterial& material, const Ref<UserData>& user, bool sameUser) override;

 private:
  Authored<ArtikulView> _view{"_view"};
  Authored<LoaderValueRowView> _valueRow{"_valueRow"};
  /// The market has what is missing.
  Authored<SceneObject> _marketIndicator{"_marketIndicator"};
};

class CollectionMedalView final : public CollectionMaterialView {
 public:
  void Init(const CollectionMaterial& material, const Ref<UserData>& user, bool sameUser) override;

  void Awake() override;

 private:
  void HandleClicked();

  Authored<MedalView> _view{"_view"};
  Authored<Price> _price{"_price"};
  Ref<MedalData> _medalData;
  Ref<UserData> _user;
};

/// A medal that brings a look.
class CollectionAprView final : public CollectionMaterialView {
 public:
  void Init(const CollectionMaterial& material, const Ref<UserData>& user, bool sameUser) override;

 private:
  Authored<AprView> _view{"_view"};
  Authored<Price> _price{"_price"};
};

/// All that a rank takes, side by side.
class CollectionRequirementsDisplay final : public Component {
 public:
  /// What is of the same kinds as before is shown in the same views.
  void SetRequirements(CollectionMaterials materials, const Ref<UserData>& user, bool sameUser);

 private:
  const Template<CollectionMaterialView>& TemplateOf(const CollectionMaterial& material) const;

  Template<CollectionMaterialView> _collectionArtikulViewTemplate{"_collectionArtikulViewTemplate"};
  Template<CollectionMaterialView> _collectionMedalViewTemplate{"_collectionMedalViewTemplate"};
  Template<CollectionMaterialView> _collectionAprViewTemplate{"_collectionAprViewTemplate"};
  Authored<SceneObject> _contentParent{"_contentParent"};
  CollectionMaterials _materials;
  std::vector<Ref<CollectionMaterialView>> _instances;
};
