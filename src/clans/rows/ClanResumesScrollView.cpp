/*
 * Declares the list as a component; its behaviour comes from the base template.
 */
#include "clans/rows/ClanResumesScrollView.h"

COMPONENT(ClanResumesScrollView);
