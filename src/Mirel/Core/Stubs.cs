/*
 * Log accepts its arguments and does nothing with them, though callers still evaluate them.
 */
namespace Kernova.Logger
{
    public static class Log
    {
        public static void Debug(params object?[] args) { }
        public static void Info(params object?[] args) { }
        public static void Warning(params object?[] args) { }
        public static void Error(params object?[] args) { }
        public static void Exception(Exception ex, params object?[] args) { }
    }
}

namespace Kernova.Utils
{
    public abstract class Inst<T> where T : Inst<T>
    {
        /// <summary>
        /// The newest object replaces the one before; the cast throws if T is another class.
        /// </summary>
        protected Inst() => Instance = (T)this;
        public static T Instance { get; set; } = null!;
    }
}
