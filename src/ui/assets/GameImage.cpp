/*
 * Declares four picture classes, plain and self-loading, as components.
 */
#include "ui/assets/GameImage.h"

COMPONENT(ImageWithGrayscale);
COMPONENT(RawImageWithGrayscale);
COMPONENT(GameImage);
COMPONENT(GameRawImage);
