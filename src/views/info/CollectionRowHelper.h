#pragma once

class CollectionRowView;
class MedalDicWrapper;

/// Fills the row that lists the player's collections which take a medal; it is hidden if none does.
namespace CollectionRowHelper {

void RenderMedalCollectionRow(CollectionRowView& row, const MedalDicWrapper& medal);
/// Of the medal that brings a look; without a title.
void RenderAprCollectionRow(CollectionRowView& row, const MedalDicWrapper& medal);

}  // namespace CollectionRowHelper
