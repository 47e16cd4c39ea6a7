export { EquipmentStep as default } from '@/onboarding/steps/EquipmentStep';
