/*
 * Gives the game one way to the clipboard, whichever implementation is registered. Static calls on
 * ClipBoardFacade go to its Instance and on to the IClipBoard passed to its constructor: the
 * system's clipboard, or one that keeps nothing.
 */
using Kernova.Services;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.DependencyInjection.Extensions;

namespace Kernova.Utils
{
    public interface IClipBoard
    {
        void SetText(string text);

        string GetText();
    }
}

namespace Kernova.Utils.ClipBoard
{
    public sealed class ClipBoardFacade(IClipBoard clipBoard) : Inst<ClipBoardFacade>
    {
        private readonly IClipBoard _clipBoard = clipBoard;

        public static void SetText(string text) => Instance._clipBoard.SetText(text);

        public static string GetText() => Instance._clipBoard.GetText();
    }

    public sealed class MockClipBoard : IClipBoard
    {
        public void SetText(string text) { }

        public string GetText() => "";
    }

    public sealed class SystemClipBoardImplementation : IClipBoard
    {
        public void SetText(string text) => Clipboard.Text = text;

        public string GetText() => Clipboard.Text;
    }

    /// <summary>The framework's part: fills the gap.</summary>
    public static class ClipBoardInstaller
    {
        public static void InstallBindings(IServiceCollection services)
        {
            // TryAdd does nothing when an IClipBoard is already registered, so the system's
            // version stays if its installer ran first; otherwise text that is set is dropped and
            // reads give an empty string.
            services.TryAddSingleton<IClipBoard, MockClipBoard>();
            services.AddEager<ClipBoardFacade>();
        }
    }

    /// <summary>The game's part, to run before the framework's.</summary>
    public static class SystemClipBoardInstaller
    {
        public static void InstallBindings(IServiceCollection services) =>
            services.AddSingleton<IClipBoard, SystemClipBoardImplementation>();
    }
}
