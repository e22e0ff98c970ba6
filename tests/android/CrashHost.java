import com.orv.quova.reelsharbor.CrashReporter;
import com.orv.quova.reelsharbor.Desktop;
import com.orv.quova.reelsharbor.HostLog;

/** A host that throws and catches many null pointers while the game runs, and then crashes for real. */
public class CrashHost {
    static int[] nothing;

    public static void main(String[] arguments) throws Exception {
        Desktop.start(arguments);
        int caught = 0;
        for (int frame = 0; frame < 100; frame++) {
            if (!Desktop.drawFrame()) throw new IllegalStateException("the game ended");
            for (int i = 0; i < 1000; i++) {
                try {
                    nothing[0]++;
                } catch (NullPointerException e) {
                    caught++;
                }
            }
        }
        HostLog.add("caught " + caught);
        CrashReporter.crashMeHandler();
    }
}
