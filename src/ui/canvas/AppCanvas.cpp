#include "ui/canvas/AppCanvas.h"

COMPONENT(AppCanvas);
