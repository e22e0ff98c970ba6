package com.orv.quova.reelsharbor;

import com.orv.quova.reelsharbor.msgs.Answer;
import com.orv.quova.reelsharbor.msgs.HostMsg;
import java.io.IOException;
import java.net.URL;
import java.nio.charset.StandardCharsets;
import java.util.List;

/** Stands for the social platforms of a device. */
public final class HandlerPlatform {
    private static final String PLAYER = "70001";
    private static final int FACEBOOK = 1;
    private static final int LONGEST_LIST = 30000;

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
                .text(loggedIn ? Settings.get("social") + "/portraits/48.png" : "")
                .send();
    }

    /** Only Facebook tells of friends. */
    public static void listFriends(HostMsg request) {
        int platform = request.number("platform");
        List<String[]> friends = platform == FACEBOOK ? fetchFriends() : List.of();
        Answer answer = new Answer(10004).number(platform).text(request.text("accountId")).number(friends.size());
        for (String[] friend : friends) answer.text(friend[0]).text(friend[1]).text(friend[2]);
        answer.send();
    }

    /** A line each: the id on the platform, the name and the picture, with tabs between. */
    private static List<String[]> fetchFriends() {
        try {
            byte[] list = HandlerMisc.fetch(new URL(Settings.get("social") + "/social/friends"), LONGEST_LIST);
            String text = new String(list, StandardCharsets.UTF_8);
            return text.lines().map(line -> line.split("\t", -1)).filter(fields -> fields.length == 3).toList();
        } catch (IOException e) {
            HostLog.add("no friends: " + e.getClass().getSimpleName());
            return List.of();
        }
    }

    public static void bind(HostMsg request) {
        new Answer(10006)
                .number(request.number("platform"))
                .number(Settings.result("login", 1, 2))
                .text(request.text("accountId"))
                .text("")
                .send();
    }
}
