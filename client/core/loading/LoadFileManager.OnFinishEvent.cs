namespace LanternDrift.Client;

public static partial class LoadFileManager
{
    /// <summary>
    /// Delivers the result of one request, in a later frame; null stands for a failure. Subscribe right after the
    /// request and don't keep the object: it serves another request afterwards.
    /// </summary>
    public sealed class OnFinishEvent<T> where T : class
    {
        private static readonly Stack<OnFinishEvent<T>> _recyclePool = [];

        public event Action<T?>? Completed;

        public static OnFinishEvent<T> New() => _recyclePool.TryPop(out var waiting) ? waiting : new OnFinishEvent<T>();

        public static void Delete(OnFinishEvent<T> onFinish)
        {
            onFinish.Completed = null;
            _recyclePool.Push(onFinish);
        }

        /// <summary>A subscriber that throws is logged, and those after it are skipped.</summary>
        public void Invoke(T? t)
        {
            try
            {
                Completed?.Invoke(t);
            }
            catch (Exception exception)
            {
                Log.Error($"OnFinishEvent.Invoke callback error {exception.StackTrace}");
                Log.Exception(exception);
            }
        }
    }
}
