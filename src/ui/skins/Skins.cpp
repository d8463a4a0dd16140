/*
 * Holds the COMPONENT lines of both season skins, whose behaviour is in the header.
 */
#include "ui/skins/Skins.h"

COMPONENT(ImageSkin);
COMPONENT(SpriteSkin);
