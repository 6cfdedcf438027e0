export { default as Popover } from 'bootstrap/js/dist/popover'
export { default as Tooltip } from 'bootstrap/js/dist/tooltip'
