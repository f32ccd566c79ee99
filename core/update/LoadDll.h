#pragma once

#include "engine/scene/Component.h"

/// Shows that the launcher has finished. It starts nothing, as the game begins in its own scene.
class LoadDll final : public Component {};
