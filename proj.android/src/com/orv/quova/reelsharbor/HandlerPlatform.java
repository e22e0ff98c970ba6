package com.orv.quova.reelsharbor;

import com.orv.quova.reelsharbor.msgs.Answer;
import com.orv.quova.reelsharbor.msgs.HostMsg;

/** Stands for the social platforms and the shop of a device. */
public final class HandlerPlatform {
    private static final String PLAYER = "70001";

    private HandlerPlatform() {}

    public static void logIn(HostMsg request) {
        int platform = request.number("platform");
        int result = Settings.result("login", 1, 2);
        boolean loggedIn = result == 0;
        new Answer(10002)
                .number(platform)
                .number(result)
                .text(loggedIn ? "signed-" + platform + "-" + PLAYER : "")
                .text(loggedIn ? PLAYER : "")
                .text(loggedIn ? "key-" + platform + "-" + PLAYER : "")
                .text(loggedIn ? "Skipper" : "")
                .text("")
                .send();
    }

    public static void listFriends(HostMsg request) {
        new Answer(10004)
                .number(request.number("platform"))
                .text(request.text("accountId"))
                .number(2)
                .text("70002").text("Bosun").text("")
                .text("70003").text("Pilot").text("")
                .send();
    }

    public static void bind(HostMsg request) {
        new Answer(10006)
                .number(request.number("platform"))
                .number(Settings.result("login", 1, 2))
                .text(request.text("accountId"))
                .text("")
                .send();
    }

    public static void buy(HostMsg request) {
        int result = Settings.result("billing", 7, 1);
        new Answer(10016).number(result).text(result == 1 ? "The shop is closed." : "").send();
    }
}
