namespace Quillet.Engine;

/// <summary>Where a node rests that is punched. A blow that comes before the last one has ended swings back to the same place.</summary>
internal sealed class PunchRestValues
{
    public RestValue<Vec2> Position, Scale;
    public RestValue<float> Rotation;

    internal struct RestValue<T> where T : IEquatable<T>
    {
        private T shown, rest;

        /// <summary>What is still as the last blow has left it belongs where that one began.</summary>
        public T Begin(T now) => now.Equals(shown) ? rest : rest = now;

        public T Show(T value) => shown = value;
    }
}
