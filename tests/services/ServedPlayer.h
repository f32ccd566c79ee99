/*
 * Sets up a game with replaceable platform services for tests of purchases and the like, and
 * restarts both in the order they need.
 */
#pragma once

#include <gmock/gmock.h>

#include "services/facade/SocialManager.h"
#include "tests/TestPlayer.h"
#include "tests/TestServices.h"
#include "ui/pages/GUIManager.h"
#include "ui/pages/UIManager.h"

/// A new player on a platform that the test controls.
class ServedPlayer : public testing::Test {
protected:
    ServedPlayer() { GUIManager::Instance().Init(); }

    void Restart() {
        player.Restart();
        services.Start();
    }
    void Run(float seconds) { player.scene.RunSeconds(seconds); }
    // Runs three frames first, so asking also moves the game on.
    bool IsWaiting() {
        player.scene.RunFrames(3);
        return UIManager::Instance().IsOpen(UIName::WaitView);
    }
    static SocialManager& Social() { return SocialManager::Instance(); }

    TestPlayer player;
    TestServices services;
};
