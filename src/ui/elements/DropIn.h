#pragma once

class CanvasGroup;
class TweenContainer;

/// Lets a view come from above into its place, while it fades in.
void DropIn(CanvasGroup& view, TweenContainer& tweens);
