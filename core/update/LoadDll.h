#pragma once

#include "engine/scene/Component.h"

/// Marks that the launcher is done. It starts nothing: the game begins in its own scene.
class LoadDll final : public Component {};
