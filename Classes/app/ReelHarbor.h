#pragma once

#include "engine/scene/Node.h"

// The game as a whole: how it starts, starts over and ends.
class ReelHarbor {
  public:
    static bool initialize();
    static engine::RefPtr<engine::Node> scene();

    // Begins with the check for updates; the login follows by itself. Platforms are LOGIN_PLATFORM.
    static void restartGame(int platform, bool clearCache);
    static void startLogin();
    static void onUpdateCheckHeldUp();
    static void onBasePatchFileLoaded();
    // Everything that belongs to the last login is forgotten, and no thread of ours runs when it returns.
    static void resetGame();
    static void terminate();
    static void endGame();

    static bool addCustomParsers();

  private:
    static bool mountBasePackages();
    static bool startModules();
    static void startGame(int platform, bool clearCache);

    static inline bool m_isStartedWithPackages = false;
    static inline int m_ePlatform = 0;
    static inline bool m_clearCache = false;
};
