package com.orv.quova.reelsharbor;

import java.io.IOException;
import java.io.UncheckedIOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.UUID;

/** The device that the game is told it runs on. Its identifiers stay the same as long as the game's data does. */
final class Device {
    private Device() {}

    static void tell() {
        String uuid = identity();
        String digits = uuid.replace("-", "");
        DataLayer.setDeviceId(uuid);
        DataLayer.setDeviceModel(System.getProperty("os.name") + " " + System.getProperty("os.arch"));
        DataLayer.setVersionName("1.2.30");
        DataLayer.setPackageName("com.orv.quova.reelsharbor");
        DataLayer.setDumpFilePath(Settings.dataFolder().resolve("dumps").toString());
        DataLayer.setCUPType(System.getProperty("os.arch"));
        DataLayer.setAndroidId(digits.substring(0, 16));
        DataLayer.setLocalMacAddress("02:00:" + digits.substring(16, 24).replaceAll("(..)(?=.)", "$1:"));
        DataLayer.setGoogleAdvertisingID(UUID.nameUUIDFromBytes(uuid.getBytes()).toString());
        DataLayer.setUUID(uuid);
    }

    private static synchronized String identity() {
        Path file = Settings.dataFolder().resolve("device-id");
        try {
            if (!Files.exists(file)) Files.writeString(file, UUID.randomUUID().toString());
            return Files.readString(file).trim();
        } catch (IOException e) {
            throw new UncheckedIOException(e);
        }
    }
}
