#pragma once

#include "tests/game/RandomPlayer.h"
#include "tests/game/RefusingServer.h"

struct MsgBillingRequest;

// What a device, a line and the servers do to a player, each when it is asked for.
class Troubles {
  public:
    explicit Troubles(RandomPlayer& player);

    void holdAnswers(bool hold);
    void cutLine();
    void goAway();
    void bringSomethingAbout();  // something rare
    void setCoins(int64_t coins);

    void refuseEntry();
    void refuseSome();  // of what he asks for, until it is all granted again
    void grantAll();

    // A first start at which the themes keep him waiting, and what the game asks for only once doesn't come.
    void spoilPages();
    void breakDownloads();  // nor do the themes
    void mendPages();

  private:
    void payOrCancel(const MsgBillingRequest& request);

    RandomPlayer& m_player;
    RefusingServer m_refusing;
};
