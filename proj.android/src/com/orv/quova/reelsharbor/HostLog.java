package com.orv.quova.reelsharbor;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardOpenOption;

/** What the library asked of the host, one line each. Tests read it. */
public final class HostLog {
    private static Path file;

    private HostLog() {}

    static synchronized void open(Path path) throws IOException {
        Files.writeString(path, "");
        file = path;
    }

    public static synchronized void add(String line) {
        if (file == null) return;
        try {
            Files.writeString(file, line.replace("\n", "\\n") + "\n", StandardOpenOption.APPEND);
        } catch (IOException e) {
            System.err.println(line);  // the disk is full; the game goes on
        }
    }
}
