#pragma once

#include "server/SampleServer.h"
#include "server/WebServer.h"

// All that the game finds outside its device: the game server and the web server, which know of each other.
class SampleWorld {
  public:
    // A port of 0 is the system's choice.
    explicit SampleWorld(const SampleServer::Options& options = {}, int httpPort = 0, int httpsPort = 0);
    ~SampleWorld();

    // What a subsystem serves over HTTP, or needs of the account service:
    //
    //     static const bool registered = SampleWorld::addPages("catalogue", addCatalogue);
    //
    // Pages are made on other threads than answers: they hold server.lock() while they read what it keeps.
    static bool addPages(const std::string& name, void (*add)(SampleWorld&));

    SampleServer server;
    WebServer web;
};
