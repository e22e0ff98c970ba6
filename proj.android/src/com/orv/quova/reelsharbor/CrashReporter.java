package com.orv.quova.reelsharbor;

public final class CrashReporter {
    private CrashReporter() {}

    /** Ends the process the way a crash does, to try out what follows one. */
    public static native void crashMeHandler();

    /** Called by the library while the process falls. */
    public static void onNativeCrashed() {
        HostLog.add("native crash");
    }
}
