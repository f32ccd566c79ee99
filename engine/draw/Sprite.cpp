#include "engine/draw/Sprite.h"

const Sprite* FindSprite(std::string_view) { return nullptr; }
