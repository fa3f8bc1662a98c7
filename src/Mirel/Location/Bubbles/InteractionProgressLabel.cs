using Kernova.UI.Setup;

namespace UI.Setup.Interaction
{
    /// <summary>An object is being used, which takes a moment.</summary>
    public sealed class Progress : AbstractWindow, ISkippable
    {
        /// <summary>Several objects can be in use at once.</summary>
        public override bool AllowMultipleWindows => true;

        /// <summary>From 1.</summary>
        public int CurrentHits { get; private init; }

        public int TotalHits { get; private init; }

        /// <summary>Over which it stands.</summary>
        public SceneObject? Target { get; private init; }

        /// <summary>A text key.</summary>
        public string? InteractionText { get; private init; }

        /// <summary>In seconds.</summary>
        public float? InteractionTime { get; private init; }

        public Action? OnClose { get; private init; }

        public static Progress Create(SceneObject? target, int currentHits, int totalHits, string? text, float? time, Action? onClose) =>
            new() { Target = target, CurrentHits = currentHits, TotalHits = totalHits, InteractionText = text, InteractionTime = time, OnClose = onClose };

        public static Progress Create(SceneObject? target, string? text, float? time, Action? onClose) => Create(target, 1, 1, text, time, onClose);

        public void Skip() => OnClose?.Invoke();
    }
}

namespace Mirel.Location
{
    using UI.Setup.Interaction;

    /// <summary>A small bar over an object, with a segment for each hit that its use takes. Its end is the end of the use.</summary>
    public sealed class InteractionProgressLabel : UIPanel<Progress>
    {
        private const float DEFAULT_TIMEOUT = 1;

        [Authored] private Vector2 _offset = new(0, 100);
        [Authored] private Slider _actionProgressBar;
        [Authored] private Text _action;

        /// <summary>Copied for each further one.</summary>
        [Authored] private Area _separator;

        private readonly List<SceneObject> _separators = [];
        private Action? _callbackAction;
        private bool _inProgress;
        private float _timeout = DEFAULT_TIMEOUT;
        private float _step;
        private int _currentHits;
        private int _totalHits;

        public override void InitWith(Progress? setup)
        {
            _callbackAction = setup?.OnClose;
            if (setup?.Target.Alive() is not { } target)
            {
                Close();
                return;
            }
            Owner.SetParent(LocationController.Current?.Owner);
            Owner.LocalPosition = ObjectsZSorter.GetPosForUIOnLocation(target.Position + new Vector3(_offset, 0));
            Owner.LocalScale = CameraController.Instance?.GetCurrentCameraScale() ?? Vector3.One;
            _timeout = setup.InteractionTime ?? DEFAULT_TIMEOUT;
            ShowAction(setup.CurrentHits, setup.TotalHits, setup.InteractionText, setup.OnClose);
        }

        /// <param name="text">A key.</param>
        /// <param name="callback">At the end.</param>
        public void ShowAction(int currentHits, int totalHits, string? text, Action? callback)
        {
            (_currentHits, _totalHits, _callbackAction, _inProgress, _step) = (currentHits, totalHits, callback, true, 0);
            _action.Value = text.IsFilled() ? Localization.String(text) : "";
            PlaceSeparators(totalHits);
            ShowStep(0);
        }

        /// <summary>For one action it belongs to another object, and goes along with it.</summary>
        public void SwitchParentForAction(SceneObject newParent, int currentHits, int totalHits, string? text, Action? callback)
        {
            var parent = Owner.Parent;
            Owner.SetParent(newParent, keepWorld: true);
            ShowAction(currentHits, totalHits, text, () =>
            {
                Owner.SetParent(parent, keepWorld: true);
                callback?.Invoke();
            });
        }

        /// <summary>Whoever waits for the end is told, unless the player is leaving the place.</summary>
        public override void Close()
        {
            var callback = _callbackAction;
            (_callbackAction, _inProgress) = (null, false);
            Destroy();
            if (!ObjectScene.IsSceneLoading)
                callback?.Invoke();
        }

        protected override void OnFrame()
        {
            // A level begins meanwhile, or ends: the use goes on when the player sees it.
            if (!_inProgress || ObjectScene.IsPlaceOutOfSight)
                return;
            ShowStep(_timeout > 0 ? Math.Clamp(_step / _timeout, 0, 1) : 1);
            _step += Time.Delta;
            if (_step > _timeout || InterfaceNeighbours.Debug.IsWorldHurried)
                Close();
        }

        private void ShowStep(float part) => _actionProgressBar.Value = (_currentHits - 1 + part) / Math.Max(_totalHits, 1);

        private void PlaceSeparators(int totalHits)
        {
            float length = _actionProgressBar.Owner.Area!.Size.X;
            if (_separators.Count == 0)
                _separators.Add(_separator.Owner);
            while (_separators.Count < totalHits - 1)
                _separators.Add(_separator.Owner.Copy(_separator.Owner.Parent));
            for (int i = 0; i < _separators.Count; i++)
            {
                _separators[i].Active = i < totalHits - 1;
                _separators[i].LocalPosition = new Vector3(length * (i + 1) / totalHits - length / 2, 0, 0);
            }
        }
    }
}
