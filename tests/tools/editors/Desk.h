#pragma once

#include <string>
#include <vector>

#include "engine/system/Input.h"
#include "engine/ui/Button.h"
#include "tests/TestGame.h"

/// An editor in its wide window, used with mouse and keys. A path names a node; each name in it may be
/// anywhere below the one before.
class Desk : public TestGame {
public:
    explicit Desk(const std::string& scene);
    ~Desk();

    void Open(const std::string& scene);
    Object& Node(std::string_view path) const;
    void Click(std::string_view path);
    void Type(std::string_view path, const std::string& text);
    void Press(Key key, bool withControl = false);
    /// Drags the mouse through these places in the world with the left button pressed.
    void Drag(const std::vector<Vec2>& places);

private:
    Ref<Object> root;
};

/// Returns what a file holds.
std::string TextOf(const std::string& path);
