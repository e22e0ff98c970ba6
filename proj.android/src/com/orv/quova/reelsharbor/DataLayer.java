package com.orv.quova.reelsharbor;

/** What the game's library takes from its host. */
public final class DataLayer {
    private DataLayer() {}

    public static native void setDeviceId(String text);
    public static native void setDeviceModel(String text);
    public static native void setVersionName(String text);
    public static native void setPackageName(String text);
    public static native void setDumpFilePath(String folder);
    public static native void setCUPType(String text);
    public static native void setAndroidId(String text);
    public static native void setLocalMacAddress(String text);
    public static native void setGoogleAdvertisingID(String text);
    public static native void setUUID(String text);

    /** Queues the message of a frame. From any thread. */
    public static native void sendDataToCpp(byte[] frame);

    /** Also delivers it, and all else that is queued, before it returns. Only from the thread that draws. */
    public static native void invokeMsg(byte[] frame);
}
