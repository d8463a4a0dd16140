/*
 * Turns an object by 300 degrees per second, scaled by frame time, so a full turn takes 1.2
 * seconds at any frame rate.
 */
#include "resources/animated/ImageRotator.h"

#include "engine/Time.h"

namespace {
constexpr float DEGREES_PER_SECOND = -300;
}

void ImageRotator::Update() {
  GetObject().SetLocalRotation(GetObject().LocalRotation() + DEGREES_PER_SECOND * Time::Delta());
}

COMPONENT(ImageRotator);
COMPONENT(LoadingImageRotator);
