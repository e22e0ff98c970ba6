package com.orv.quova.reelsharbor;

import com.orv.quova.reelsharbor.msgs.Answer;
import com.orv.quova.reelsharbor.msgs.HostMsg;
import java.io.ByteArrayOutputStream;
import java.io.IOException;
import java.io.InputStream;
import java.net.SocketTimeoutException;
import java.net.URL;
import java.net.URLConnection;
import java.nio.file.Files;
import java.nio.file.Path;
import java.nio.file.StandardCopyOption;
import java.util.List;

public final class HandlerMisc {
    private static final int LARGEST_PICTURE = 16 << 20;
    private static final int TIMEOUT_MILLISECONDS = 15000;

    private HandlerMisc() {}

    /** Called by the library when it starts. */
    public static void sendGameIdToJava(String gameId) {
        HostLog.add("game id " + gameId);
    }

    public static void collectDeviceInfo(HostMsg request) {
        Device.tell();
        new Answer(10051).text("").send();
    }

    public static void findApplication(HostMsg request) {
        boolean installed = List.of(Settings.get("applications").split(",")).contains(request.text("appSign"));
        new Answer(10041)
                .number(installed ? 1 : 0)
                .number(request.number("requestType"))
                .number(request.number("index"))
                .send();
    }

    public static void downloadPicture(HostMsg request) {
        int size = 0;
        boolean stored = false;
        try {
            size = download(request.text("url"), Path.of(request.text("localPath")).normalize());
            stored = true;
        } catch (IOException | IllegalArgumentException e) {
            HostLog.add("picture " + request.text("fileId") + " failed: " + e.getClass().getSimpleName());
        }
        new Answer(10043)
                .text(request.text("fileId"))
                .number(size)
                .number(size)
                .number(1)
                .number(stored ? 1 : 2)
                .send();
    }

    /** At most so many bytes. One that isn't there in time has failed, also when it comes byte by byte: others wait. */
    static byte[] fetch(URL url, int most) throws IOException {
        long end = System.nanoTime() + TIMEOUT_MILLISECONDS * 1_000_000L;
        URLConnection connection = url.openConnection();
        connection.setConnectTimeout(TIMEOUT_MILLISECONDS);
        connection.setReadTimeout(TIMEOUT_MILLISECONDS);
        try (InputStream stream = connection.getInputStream()) {
            ByteArrayOutputStream bytes = new ByteArrayOutputStream();
            byte[] part = new byte[1 << 16];
            while (true) {
                int size = stream.read(part, 0, Math.min(part.length, most - bytes.size()));
                if (size <= 0) return bytes.toByteArray();
                if (System.nanoTime() > end) throw new SocketTimeoutException();
                bytes.write(part, 0, size);
            }
        }
    }

    private static int download(String address, Path path) throws IOException {
        URL url = new URL(address);
        if (!url.getProtocol().startsWith("http") || !path.startsWith(Settings.dataFolder())) {
            throw new IllegalArgumentException("only from the web, and only into the game's folder");
        }
        Files.createDirectories(path.getParent());
        Path part = Files.createTempFile(path.getParent(), "picture", ".part");
        try {
            byte[] picture = fetch(url, LARGEST_PICTURE + 1);
            if (picture.length > LARGEST_PICTURE) {
                throw new IOException("too large for a picture");
            }
            Files.write(part, picture);
            Files.move(part, path, StandardCopyOption.REPLACE_EXISTING);
            return picture.length;
        } finally {
            Files.deleteIfExists(part);
        }
    }
}
