namespace Quillet.Engine;

/// <summary>
/// The position, scale and rotation to which a node returns after a punch animation. If a new punch starts while the last one still plays, the node
/// must return to where it was before the first.
/// </summary>
internal sealed class PunchRestValues
{
    public RestValue<Vec2> Position, Scale;
    public RestValue<float> Rotation;

    internal struct RestValue<T> where T : IEquatable<T>
    {
        private T rest;
        /// <summary>What a punch set last.</summary>
        private T lastShown;

        /// <summary>Returns the rest value for a punch that starts now.</summary>
        public T Begin(T current)
        {
            // Still the value that an earlier punch has set: its rest value remains valid.
            if (current.Equals(lastShown)) return rest;
            rest = current;
            return current;
        }

        /// <summary>Records a value that a punch is about to set, and returns it.</summary>
        public T Show(T value)
        {
            lastShown = value;
            return value;
        }
    }
}
