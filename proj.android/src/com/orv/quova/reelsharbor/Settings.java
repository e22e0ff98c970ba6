package com.orv.quova.reelsharbor;

import java.nio.file.Path;
import java.util.HashMap;
import java.util.Map;

/** How this host is to behave: "--name=value" on its command line. */
public final class Settings {
    private static final Map<String, String> VALUES = new HashMap<>(Map.of(
            "size", "1280x720",
            "view", "window",      // or offscreen
            "frames", "0",         // to draw before the game ends; 0: until it ends by itself
            "data", "build/data",  // where the game writes
            "resources", "resources",
            "login", "ok",         // or cancel, fail
            "billing", "ask",      // or always ok, cancel, fail; off: the host has none
            "email", "ok",         // or none: no application for it
            "applications", "",    // which are installed, with commas between
            "pictures", "build/pictures"));  // where the player puts what it saw: its last name is the chapter

    static {
        set("social", "http://127.0.0.1:17040");  // who stands for the social platforms: the sample server
    }

    private Settings() {}

    static void read(String[] arguments) {
        for (String argument : arguments) {
            String[] parts = argument.split("=", 2);
            String name = parts[0].replaceFirst("^--", "");
            if (parts.length < 2 || !VALUES.containsKey(name)) {
                throw new IllegalArgumentException(argument + ": expected --name=value, with a name of " + VALUES.keySet());
            }
            VALUES.put(name, parts[1]);
        }
    }

    static void set(String name, String value) {
        VALUES.put(name, value);
    }

    static String get(String name) {
        return VALUES.get(name);
    }

    static int number(String name) {
        return Integer.parseInt(get(name));
    }

    /** The answer that a switch stands for, as the library's numbers have it. */
    static int result(String name, int cancelled, int failed) {
        return switch (get(name)) {
            case "ok" -> 0;
            case "cancel" -> cancelled;
            default -> failed;
        };
    }

    static Path dataFolder() {
        return Path.of(get("data")).toAbsolutePath().normalize();
    }
}
