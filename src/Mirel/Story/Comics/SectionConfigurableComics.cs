namespace UI.Setup.Message
{
    public sealed class ConfigurableComics(string comixName, Action onComplete) : AbstractWindow
    {
        public string ComixName { get; } = comixName;

        public Action OnComplete { get; } = onComplete;
    }
}

namespace Mirel.Story
{
    /// <summary>Shows the frames of a <see cref="JConfigComics"/>, one after the other.</summary>
    public sealed class SectionConfigurableComics : UIBaseWindow<UI.Setup.Message.ConfigurableComics>
    {
        [Authored] private ComicsFrameElement _framePrefab;
        [Authored] private SceneObject _framesHolder;
        [Authored] private UIButtonHolder _nextButtonHolder;

        private List<SceneObject> _framesObjects = [];
        private int _currentFrame;
        private Action? _onComplete;

        public override void InitWith(UI.Setup.Message.ConfigurableComics? setup)
        {
            base.InitWith(setup);
            _onComplete = setup?.OnComplete;
            _nextButtonHolder.GetOrInstantiate()?.InitWith(NextFrame, Localization.String("comics.next"));
            if (JConfigComics.GetConfigForComics(setup?.ComixName ?? "") is { } config)
            {
                var frames = config.Frames.OrderBy(static frame => int.TryParse(frame.Key, out int number) ? number : 0);
                _framesObjects = [.. frames.Select(frame => CreateFrame(config, setup!.ComixName, frame.Value))];
            }
            _currentFrame = -1;
        }

        public override void OnShow()
        {
            base.OnShow();
            if (_currentFrame < 0)
                NextFrame();
        }

        public override void Close()
        {
            base.Close();
            Once.Tell(ref _onComplete);
        }

        private void NextFrame()
        {
            if (++_currentFrame >= _framesObjects.Count)
            {
                OnCloseButtonPressed();
                return;
            }
            if (_currentFrame > 0)
                _framesObjects[_currentFrame - 1].Active = false;
            _framesObjects[_currentFrame].Active = true;
        }

        private SceneObject CreateFrame(JConfigComics config, string comics, TokenComicsFrame frame)
        {
            var element = _framePrefab.Copy(_framesHolder);
            element.SetupFrame(config.ScreenSize, comics, frame);
            element.Owner.Active = false;
            return element.Owner;
        }
    }

    public sealed class ComicsFrameElement : Component
    {
        [Authored] private Image _frameImage;
        [Authored] private Text _frameText;

        /// <param name="screen">The one that the comics was drawn for.</param>
        public void SetupFrame(Vector2 screen, string comics, TokenComicsFrame frame)
        {
            _frameText.Value = frame.StringsKey.IsFilled() ? Localization.String(frame.StringsKey) : "";
            if (frame.StringsKey.IsFilled())
            {
                var factor = InterfaceController.Instance.CanvasResolution / screen;
                float x = frame.TextX + (frame.TextMatrix.tx - frame.ImageMatrix.tx) - frame.TextWidth / 2;
                float y = frame.TextY - (frame.TextMatrix.ty - frame.ImageMatrix.ty) + frame.TextHeight / 2;
                _frameText.Owner.Area!.Size = new Vector2(frame.TextWidth, frame.TextHeight);
                _frameText.Owner.LocalPosition = new Vector3(factor * new Vector2(x, y), 0);
            }
            if (JConfigComics.IsBareName(frame.Image))
                ImageLoader.Instance.SetSpriteToImage(
                    _frameImage, new TokenLibObject(frame.Image!.Replace(".png", ""), "comics/" + comics), overrideRotation: true);
        }
    }
}
