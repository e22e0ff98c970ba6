package com.orv.quova.reelsharbor;

import java.io.IOException;
import java.nio.file.Files;
import java.nio.file.Path;
import java.util.UUID;

/** The device that the game is told it runs on. Its identifiers stay the same as long as the game's data does. */
final class Device {
    private static String uuid = "";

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
        if (uuid.isEmpty()) uuid = readIdentity(Settings.dataFolder().resolve("device-id"));
        return uuid;
    }

    /** A full disk may have left the file empty, or keep it from being written. */
    private static String readIdentity(Path file) {
        try {
            return UUID.fromString(Files.readString(file).trim()).toString();
        } catch (IOException | IllegalArgumentException e) {
            String made = UUID.randomUUID().toString();
            try {
                Files.writeString(file, made);
            } catch (IOException full) {
                HostLog.add("the device's identifiers can't be kept");
            }
            return made;
        }
    }
}
