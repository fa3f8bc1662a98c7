using System.Numerics;
using Engine;
using Kernova.UI;
using Match3.Infrastructure;
using Mirel.Economy;
using Mirel.Persistence;

namespace UI.Setup.Bubbles
{
    /// <summary>What the next use of an object costs.</summary>
    public sealed class EnergyBubble : Bubble
    {
        public required Mirel.Location.ObjectBubbleProcessor Processor { get; init; }

        public int Cost { get; private init; }

        public bool IsDelayed { get; private init; }

        public static EnergyBubble Create(Vector3 position, Mirel.Location.ObjectBubbleProcessor processor, int cost, bool isDelayed) =>
            new() { Position = position, Processor = processor, Cost = cost, IsDelayed = isDelayed };
    }
}

namespace Mirel.Location
{
    /// <summary>A price. It looks different when the player can't pay it; then a level can be played from here, which brings energy.</summary>
    public sealed class EnergyBubble : AbstractBubble<UI.Setup.Bubbles.EnergyBubble>
    {
        private const float SCALE_TIME = 0.25f;
        private const float Delay = 0.67f;

        [Authored] private SceneObject _viewEnough = null!;
        [Authored] private SceneObject _viewLack = null!;
        [Authored] private Text _costTextEnough = null!;
        [Authored] private Text _costTextLack = null!;

        private bool _isDestroying;

        public override void InitWith(UI.Setup.Bubbles.EnergyBubble? setup)
        {
            base.InitWith(setup);
            if (setup is null)
                return;
            _costTextEnough.Value = _costTextLack.Value = $"{setup.Cost}";
            UpdateViewByEnergyEnough();
            Owner.LocalScale = Vector3.Zero;
            SaveFacade.Inventory.SubscribeOnChange(PortfolioManager.RESOURCES_ENERGY, OnEnergyChanged);
        }

        /// <summary>Bound to the button beside a price that is too high.</summary>
        public void OnPlayClick()
        {
            M3LevelController.OnLevelResult += OnLevelResult;
            M3LevelController.StartCurrentM3Level();
        }

        public void HoldViewForInteraction() => SaveFacade.Inventory.UnsubscribeOnChange(PortfolioManager.RESOURCES_ENERGY, OnEnergyChanged);

        /// <returns>False when it is leaving already.</returns>
        public bool TryRemoveAnimated()
        {
            if (_isDestroying || IsDestroyed)
                return false;
            _isDestroying = true;
            HoldViewForInteraction();
            ScaleDown(SCALE_TIME, Ease.InQuint);
            Loom.DelayCall(Destroy, SCALE_TIME);
            return true;
        }

        protected override void OnEnabled() => StartRoutine(AnimateScaleUp());

        protected override void OnDestroyed()
        {
            HoldViewForInteraction();
            base.OnDestroyed();
        }

        private IEnumerator<Wait> AnimateScaleUp()
        {
            if (Setup is { IsDelayed: true })
                yield return Wait.RealSeconds(Delay);
            if (!_isDestroying)
                ScaleUp(SCALE_TIME, Ease.InQuint);
        }

        private void OnEnergyChanged(int difference) => UpdateViewByEnergyEnough();

        private void UpdateViewByEnergyEnough()
        {
            bool isEnough = PortfolioManager.Instance.ItemsCount(PortfolioManager.RESOURCES_ENERGY) >= Setup!.Cost;
            (_viewEnough.Active, _viewLack.Active) = (isEnough, !isEnough);
        }

        /// <summary>The player sees at once whether the price can be paid now.</summary>
        private void OnLevelResult(M3Level level)
        {
            M3LevelController.OnLevelResult -= OnLevelResult;
            Setup!.Processor.TryExpandByTouch();
        }
    }
}
