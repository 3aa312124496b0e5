// Plays frames on the store in the given folder until it is killed, and tells the last one that can't be lost any more.
using Quillet.Engine;

Log.Written += (_, text, _) => Console.WriteLine(text);
using var store = new Store(args[0]);
for (var frame = store.GetInt("frame") + 1; ; frame++)
{
    store.SetInt("frame", frame);
    store.SetText("frame as text", frame.ToString());
    store.SetInt($"every tenth {frame % 10}", frame);
    store.EndFrame();
    if (store.WriteError is null) Console.WriteLine(frame - 1);
}
