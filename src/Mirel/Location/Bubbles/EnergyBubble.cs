namespace UI.Setup.Bubbles
{
    /// <summary>What the next use of an object costs.</summary>
    public sealed class EnergyBubble : Bubble
    {
        public required Mirel.Location.ObjectBubbleProcessor Processor { get; init; }

        public int Cost { get; private init; }

        /// <summary>What it takes besides energy.</summary>
        public IReadOnlyList<TokenStateItemNeeded> Materials { get; private init; } = [];

        public bool IsDelayed { get; private init; }

        public static EnergyBubble Create(
            Vector3 position, Mirel.Location.ObjectBubbleProcessor processor, int cost, IReadOnlyList<TokenStateItemNeeded> materials, bool isDelayed) =>
            new() { Position = position, Processor = processor, Cost = cost, Materials = materials, IsDelayed = isDelayed };
    }
}

namespace Mirel.Location
{
    /// <summary>A price. It looks different when the player can't pay it; then a level can be played from here, which brings energy.</summary>
    public sealed class EnergyBubble : AbstractBubble<UI.Setup.Bubbles.EnergyBubble>
    {
        private const float SCALE_TIME = 0.25f;
        private const float Delay = 0.67f;

        [Authored] private SceneObject _viewEnough;
        [Authored] private SceneObject _viewLack;
        [Authored] private Text _costTextEnough;
        [Authored] private Text _costTextLack;

        /// <summary>Icon and number of the energy, beside the materials.</summary>
        [Authored] private List<SceneObject> _energyParts = [];

        [Authored] private List<PriceMaterial> _materials = [];

        private bool _isDestroying;

        /// <summary>Another price or a thought lies there now, or a scene is told. After that it comes back.</summary>
        public bool IsCovered { get; private set; }

        public override bool IsSeen => base.IsSeen && !IsCovered;

        public override void InitWith(UI.Setup.Bubbles.EnergyBubble? setup)
        {
            base.InitWith(setup);
            if (setup is null)
                return;
            _costTextEnough.Value = _costTextLack.Value = $"{setup.Cost}";
            _energyParts.ForEach(part => part.Active = setup.Cost > 0);
            UpdateView();
            // Others must know at once how wide it is.
            BackgroundTransform.Alive()?.LayOut();
            Owner.LocalScale = Vector3.Zero;
            foreach (string item in GetPaidItems())
                SaveFacade.Inventory.SubscribeOnChange(item, OnItemsChanged);
        }

        /// <summary>Bound to the button beside a price that is too high.</summary>
        public void OnPlayClick()
        {
            var processor = Setup!.Processor;
            // The player sees at once whether the price can be paid now.
            M3LevelController.StartCurrentM3Level(_ => processor.TryExpandByTouch());
        }

        public void HoldViewForInteraction()
        {
            foreach (string item in GetPaidItems())
                SaveFacade.Inventory.UnsubscribeOnChange(item, OnItemsChanged);
        }

        /// <returns>False when it is leaving already.</returns>
        public bool TryRemoveAnimated()
        {
            if (_isDestroying || IsDestroyed)
                return false;
            _isDestroying = true;
            MakeRoom(false);
            HoldViewForInteraction();
            ScaleDown(SCALE_TIME, Ease.InQuint);
            Loom.DelayCall(Destroy, SCALE_TIME);
            return true;
        }

        protected override void OnEnabled()
        {
            IsCovered = false;
            MakeRoom(true);
            StartRoutine(AnimateScaleUp());
        }

        protected override void OnDisabled() => MakeRoom(false);

        /// <summary>Near the edges of the view prices move, and may come over each other. What the player has tapped gives way only to scenes and thoughts.</summary>
        protected override void OnFrame()
        {
            var signs = UITipBubblesController.Instance;
            bool isCovered = ObjectScene.IsTellingStory || signs.Thought?.Place.Overlaps(Place) == true
                || (Setup is { Processor.IsTouchFocused: false } && signs.IsCovered(this));
            if (_isDestroying || IsCovered == isCovered)
                return;
            IsCovered = isCovered;
            MakeRoom(!isCovered);
            if (isCovered)
                ScaleDown(SCALE_TIME, Ease.InQuint);
            else
                StartRoutine(AnimateScaleUp());
        }

        protected override void OnDestroyed()
        {
            HoldViewForInteraction();
            base.OnDestroyed();
        }

        /// <summary>Tips that would lie below it give way.</summary>
        private void MakeRoom(bool isNeeded)
        {
            if (!UITipBubblesController.HasInstance())
                return;
            UITipBubblesController.Instance.UnregisterPrice(this);
            if (isNeeded)
                UITipBubblesController.Instance.RegisterPrice(this);
        }

        private IEnumerator<Wait> AnimateScaleUp()
        {
            if (Setup is { IsDelayed: true, Processor.IsTouchFocused: false })
                yield return Wait.RealSeconds(Delay);
            if (!_isDestroying && !IsCovered)
                ScaleUp(SCALE_TIME, Ease.InQuint);
        }

        private IEnumerable<string> GetPaidItems() =>
            Setup is null ? [] : Setup.Materials.Select(static needed => needed.Item).OfType<string>().Prepend(PortfolioManager.RESOURCES_ENERGY);

        /// <summary>Until the end of the frame it also hears what comes after the place has gone.</summary>
        private void OnItemsChanged(int difference)
        {
            if (!IsDestroyed)
                UpdateView();
        }

        private void UpdateView()
        {
            bool isEnough = PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY) >= Setup!.Cost;
            (_viewEnough.Active, _viewLack.Active) = (isEnough, !isEnough);
            for (int i = 0; i < _materials.Count; i++)
                _materials[i].Show(Setup.Materials.ElementAtOrDefault(i));
        }
    }

    /// <summary>A material in a price: how many it takes, or how many of them the player has while there are too few.</summary>
    public sealed class PriceMaterial : Component
    {
        [Authored] private Image _icon;
        [Authored] private Text _count;

        /// <param name="needed">Null for none.</param>
        public void Show(TokenStateItemNeeded? needed)
        {
            Owner.Active = needed is not null;
            if (needed is null)
                return;
            int owned = PortfolioManager.Instance.ItemsCount(needed.Item);
            bool isEnough = owned >= needed.Value;
            ImageLoader.Instance.SetSpriteToImageIfPresent(_icon, TokenLibObject.GetFromConfig(needed.Item ?? ""));
            _icon.Material = isEnough ? null : ShadersCollection.GrayscaleMaterial;
            _count.Value = isEnough ? $"{needed.Value}" : $"{owned}/{needed.Value}";
        }
    }
}
